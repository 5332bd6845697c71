// Values that the desktop client shares with the interface. On the wire, some of them have other numbers.

/** A key, a mouse button or a lock. */
export enum ButtonState {
  UP = 0,
  DOWN = 1,
}

export enum ScrollAxis {
  VERTICAL = 0,
  HORIZONTAL = 1,
}

/** The severity of an alert from the desktop service. */
export enum Severity {
  Info = 0,
  Warning = 1,
  Error = 2,
}

export enum FileType {
  File = 0,
  Directory = 1,
}

export enum SharedDirectoryErrCode {
  Nil = 0,
  Failed = 1,
  DoesNotExist = 2,
  AlreadyExists = 3,
}
