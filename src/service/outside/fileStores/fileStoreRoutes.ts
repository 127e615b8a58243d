import type { Service } from '../../Service';
import { addBoxRoutes } from './boxRoutes';
import { addOneDriveRoutes } from './oneDriveRoutes';
import { addPickerScript, addSampleFilePage, getSampleName, SAMPLE_FILE } from './samplePicker';

/** Simulates the pickers of the third-party file stores. Each has only the members that the client uses. */
export function addFileStoreRoutes(service: Service): void {
  addGoogleDriveRoutes(service);
  addDropboxRoutes(service);
  addOneDriveRoutes(service);
  addBoxRoutes(service);
}

function addGoogleDriveRoutes(service: Service): void {
  const store = 'Google Drive';
  const getUrl = addSampleFilePage(service, '/outside/google-picker/file/d/sample', store);
  addPickerScript(service, '/outside/google-picker/js/api.js', store, () => {
    const name = getSampleName(store);
    const doc = {
      name,
      url: getUrl(),
      embedUrl: getUrl(),
      mimeType: 'text/plain',
      sizeBytes: SAMPLE_FILE.size,
    };
    return `
      class PickerBuilder {
        addView() { return this; }
        setOAuthToken() { return this; }
        enableFeature() { return this; }
        setLocale() { return this; }
        setCallback(callback) { this.callback = callback; return this; }
        build() {
          let dialog;
          const choose = () => this.callback({ action: 'picked', docs: [${JSON.stringify(doc)}] });
          return {
            setVisible: () => { dialog = showPicker(choose, () => this.callback({ action: 'cancel' })); },
            dispose: () => dialog?.remove(),
          };
        }
      }
      class DocsView {
        setIncludeFolders() { return this; }
      }
      window.gapi = {
        load(name, { callback }) {
          window.google = { ...window.google, picker: { PickerBuilder, DocsView, Feature: { NAV_HIDDEN: 'navHidden' } } };
          callback();
        },
      };`;
  });
}

function addDropboxRoutes(service: Service): void {
  const store = 'Dropbox';
  const getUrl = addSampleFilePage(service, '/outside/dropbox/s/sample', store);
  addPickerScript(service, '/outside/dropbox/static/api/2/dropins.js', store, () => {
    const file = { name: getSampleName(store), link: getUrl(), bytes: SAMPLE_FILE.size };
    return `
      window.Dropbox = {
        choose: ({ success, cancel }) => void showPicker(() => success([${JSON.stringify(file)}]), cancel),
        embed({ link }, container) {
          const frame = Object.assign(document.createElement('iframe'), { src: link, title: 'Dropbox' });
          frame.style = 'width:100%;height:100%;border:0';
          container.append(frame);
          return frame;
        },
        unembed: (frame) => frame.remove(),
      };`;
  });
}
