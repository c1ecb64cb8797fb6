// Browsers have what the phone's script engine lacks, but not all of its controls.
import './platform/keyboard.web';
