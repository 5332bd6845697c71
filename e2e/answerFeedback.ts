import { createServer } from 'node:http';
import { staticConfig } from '#common/staticConfig';
import { Calls } from '../demo/calls/calls';
import { Faults } from '../demo/calls/faults';
import { Journal } from '../demo/calls/journal';
import { makeFeedbackEndpoint } from '../demo/feedback/feedbackEndpoint';

/**
 * Answers the feedback form for all tests, because all applications send feedback to the same port. Without this server,
 * the demo of one test would answer the others, and after its end the port would be closed for up to a second.
 */
export function setup(): void {
  const { hostname, port } = new URL(process.env.LUMIO_FEEDBACK_ADDRESS || staticConfig.feedbackAddress);
  const server = createServer(makeFeedbackEndpoint(new Calls(new Journal(), new Faults())));
  // The port is in use if the developer has opened the application. Then its demo answers.
  server.on('error', () => {}).listen(Number(port), hostname);
  server.unref();
}
