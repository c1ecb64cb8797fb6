export type PickedPicture = {
  uri: string;
  /** In pixels; 0 where the system doesn't tell. */
  width: number;
  height: number;
  mimeType: 'image/jpeg' | 'image/png';
  /** Only a name that ends as the name of such a picture does. */
  fileName?: string;
};

export type PickedVideo = {
  uri: string;
  mimeType?: string;
  fileName?: string;
  durationMs?: number;
  sizeBytes?: number;
};

/** The system's own picker: the app sees only what was picked there, and needs no permission for it. */
export type ImagePicker = {
  /** In the order they were picked; none when the person thought better of it. */
  pickPictures(options: {
    /** Of the JPEG, from 0 to 1. */
    quality: number;
    /** 1 unless given. */
    limit?: number;
    /** Lets the person cut one picture to a square, on the phone. */
    isSquare?: boolean;
  }): Promise<PickedPicture[]>;
  /** Opens the camera. Ask for `cameraPermission` first. */
  takePicture(options: { quality: number }): Promise<PickedPicture | undefined>;
  pickVideo(): Promise<PickedVideo | undefined>;
};
