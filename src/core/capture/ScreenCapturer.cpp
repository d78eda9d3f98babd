#include "core/capture/ScreenCapturer.h"

#include <utility>

#include "base/NameOf.h"
#include "base/io/WholeFile.h"
#include "core/diagnostics/TovaniDebugTrace.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"

namespace {

// Draws the area so that it fills a picture of that size.
Picture PictureOf(const std::function<void(Painter&)>& draw, const Rect& area, int width, int height) {
  const Vec2 size{float(width), float(height)};
  Painter painter;
  const auto placed = painter.Placed(Affine::Scale({size.x / area.width, size.y / area.height}) * Affine::Move({-area.x, -area.y}));
  draw(painter);
  return Render(painter, width, height, size);
}

}  // namespace

void ScreenCapturer::OnStart() { isInited_ = isInited_ || AutoInit; }

void ScreenCapturer::Init(bool preserveTextureMemory, CaptureFormat preserveTextureFormat) {
  if (std::exchange(isInited_, true)) return;
  PreserveTextureMemory = preserveTextureMemory;
  PreserveTextureFormat = preserveTextureFormat;
}

Rect ScreenCapturer::GetFullScreenSize() { return {0, 0, Screen::Size().x, Screen::Size().y}; }

ScreenCapturer::Draw ScreenCapturer::WholeScreen() const {
  return [](Painter& painter) { Engine::Instance().Ui().Draw(painter); };
}

ScreenCapturer::Draw ScreenCapturer::OwnCamera() const {
  return [camera = Get<Camera>()](Painter& painter) { camera->Draw(painter); };
}

void ScreenCapturer::CaptureScreen(OnCaptured onCaptured, OnCaptureFailed onCaptureFailed, const Rect& captureArea,
                                   const Rect& cameraArea, const Rect& textureSize) {
  if (CapMethod == CapturerMethod::RenderTexture) onCaptured(PhotographCamera(cameraArea, textureSize));
  else StartRoutine(CaptureAtEndOfFrame(WholeScreen(), captureArea, textureSize, std::move(onCaptured), std::move(onCaptureFailed)));
}

void ScreenCapturer::CaptureWholeScreen(const Rect& textureSize, OnCaptured onCaptured, OnCaptureFailed onCaptureFailed) {
  CaptureScreen(std::move(onCaptured), std::move(onCaptureFailed), GetFullScreenSize(), GetFullScreenSize(), textureSize);
}

void ScreenCapturer::CaptureCurrentLayer(const Rect& textureSize, OnCaptured onCaptured, OnCaptureFailed onCaptureFailed) {
  StartRoutine(CaptureAtEndOfFrame(OwnCamera(), GetFullScreenSize(), textureSize, std::move(onCaptured), std::move(onCaptureFailed)));
}

Routine ScreenCapturer::CaptureAtEndOfFrame(Draw draw, Rect area, Rect size, OnCaptured onCaptured, OnCaptureFailed onCaptureFailed) {
  co_await EndOfFrame();
  co_await EndOfFrame();
  try {
    onCaptured(Photograph(draw, area, size));
  } catch (const std::exception& error) {
    TovaniDebugTrace::Error("Capture error:{0}", error.what());
    if (onCaptureFailed) onCaptureFailed();
  }
}

std::shared_ptr<Texture> ScreenCapturer::Photograph(const Draw& draw, const Rect& area, const Rect& size) {
  Picture picture = PictureOf(draw, area, int(size.width), int(size.height));
  if (tex_ && !PreserveTextureMemory) tex_->Destroy();
  if (!IsLive(tex_)) tex_ = NewTexture(size);  // whoever had the last photo may have thrown it away
  tex_->SetPicture(std::move(picture));
  return tex_;
}

std::shared_ptr<Texture> ScreenCapturer::PhotographCamera(const Rect& cameraArea, const Rect& size) const {
  struct ViewOfPhoto {
    Camera& camera;
    Rect before;
    ~ViewOfPhoto() { camera.View = before; }
  };
  const auto camera = Get<Camera>();
  const ViewOfPhoto view{*camera, std::exchange(camera->View, cameraArea)};
  auto texture = NewTexture(size);
  texture->SetPicture(camera->ToPicture(texture->Width(), texture->Height()));
  return texture;
}

std::shared_ptr<Texture> ScreenCapturer::NewTexture(const Rect& size) const {
  return Texture::Create(int(size.width), int(size.height), TextureFormat(PreserveTextureFormat));
}

void ScreenCapturer::FastCaptureWholeScreen(std::filesystem::path destinationPath, std::function<void()> onCaptured,
                                            OnCaptureFailed onCaptureFailed) {
  FastCapture(WholeScreen(), std::move(destinationPath), std::move(onCaptured), std::move(onCaptureFailed));
}

void ScreenCapturer::FastCaptureCurrentLayer(std::filesystem::path destinationPath, std::function<void()> onCaptured,
                                             OnCaptureFailed onCaptureFailed) {
  FastCapture(OwnCamera(), std::move(destinationPath), std::move(onCaptured), std::move(onCaptureFailed));
}

void ScreenCapturer::FastCapture(Draw draw, std::filesystem::path destinationPath, std::function<void()> onCaptured,
                                 OnCaptureFailed onCaptureFailed) {
  const Rect screen = GetFullScreenSize();
  const auto save = [path = std::move(destinationPath), onCaptured = std::move(onCaptured)](const std::shared_ptr<Texture>& texture) {
    Save(path, *texture, false);
    onCaptured();
  };
  StartRoutine(CaptureAtEndOfFrame(std::move(draw), screen, screen, save, std::move(onCaptureFailed)));
}

void ScreenCapturer::Save(const std::filesystem::path& destinationPath, Texture& texture, bool unloadTexture) {
  const bool isPng = names::EqualIgnoringCase(destinationPath.extension().native(), ".png");
  const Bytes data = isPng ? EncodePng(texture.ToPicture()) : EncodeJpeg(texture.ToPicture());
  WriteWholeFile(destinationPath, {reinterpret_cast<const char*>(data.data()), data.size()});
  if (unloadTexture) texture.Destroy();
}
