#pragma once
#include <filesystem>
#include <functional>
#include <memory>

#include "engine/data/Texture.h"
#include "engine/scene/Component.h"

class Painter;

// Photographs the whole screen, or what the camera on its own object sees: the dressed avatar for a contest or a profile.
class ScreenCapturer : public Component {
 public:
  enum class CaptureFormat { RGB24 = 3, ARGB32 = 5 };
  enum class CapturerMethod { Camera, RenderTexture };  // the finished screen of the next frame, or the camera alone and at once
  using OnCaptured = std::function<void(const std::shared_ptr<Texture>&)>;
  using OnCaptureFailed = std::function<void()>;

  bool AutoInit = true;
  bool PreserveTextureMemory = true;  // all photos of the screen share one texture: each replaces the one before
  CaptureFormat PreserveTextureFormat = CaptureFormat::RGB24;
  CapturerMethod CapMethod = CapturerMethod::Camera;
  struct Fields : FieldList<&ScreenCapturer::AutoInit, &ScreenCapturer::PreserveTextureMemory,
                            &ScreenCapturer::PreserveTextureFormat, &ScreenCapturer::CapMethod> {};

  // The capture area is a part of the screen in pixels, the camera area one in fractions of the picture. Of the texture's
  // size only width and height count.
  void CaptureScreen(OnCaptured onCaptured, OnCaptureFailed onCaptureFailed, const Rect& captureArea, const Rect& cameraArea,
                     const Rect& textureSize);
  void CaptureCamera(OnCaptured onCaptured, OnCaptureFailed onCaptureFailed, const Rect& captureArea, const Rect& cameraArea,
                     const Rect& textureSize) {
    CaptureScreen(std::move(onCaptured), std::move(onCaptureFailed), captureArea, cameraArea, textureSize);
  }
  void CaptureWholeScreen(const Rect& textureSize, OnCaptured onCaptured, OnCaptureFailed onCaptureFailed);
  void CaptureCurrentLayer(const Rect& textureSize, OnCaptured onCaptured, OnCaptureFailed onCaptureFailed);  // only its own camera

  // Into a PNG file.
  void FastCaptureWholeScreen(std::filesystem::path destinationPath, std::function<void()> onCaptured, OnCaptureFailed onCaptureFailed);
  void FastCaptureCurrentLayer(std::filesystem::path destinationPath, std::function<void()> onCaptured, OnCaptureFailed onCaptureFailed);

  // PNG or JPEG, as the file's name says.
  static void Save(const std::filesystem::path& destinationPath, Texture& texture, bool unloadTexture);
  static void UnloadTexture(Texture& texture) { texture.Destroy(); }
  static Rect GetFullScreenSize();
  static CaptureFormat GetTextureFormat(CaptureFormat format) { return format; }
  void Init(bool preserveTextureMemory, CaptureFormat preserveTextureFormat);  // only the first call counts

  void OnStart() override;

 private:
  using Draw = std::function<void(Painter&)>;
  Draw WholeScreen() const;
  Draw OwnCamera() const;
  Routine CaptureAtEndOfFrame(Draw draw, Rect area, Rect size, OnCaptured onCaptured, OnCaptureFailed onCaptureFailed);
  void FastCapture(Draw draw, std::filesystem::path destinationPath, std::function<void()> onCaptured, OnCaptureFailed onCaptureFailed);
  std::shared_ptr<Texture> Photograph(const Draw& draw, const Rect& area, const Rect& size);
  std::shared_ptr<Texture> PhotographCamera(const Rect& cameraArea, const Rect& size) const;
  std::shared_ptr<Texture> NewTexture(const Rect& size) const;

  std::shared_ptr<Texture> tex_;
  bool isInited_ = false;
};
