import { installBridge } from './index';

installBridge();
