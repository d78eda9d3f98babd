#include <tuple>

#include "avatar/OrthographicCameraSetup.h"
#include "base/Log.h"

// What is missing stays as it is.
struct OrthographicCameraSetup::Place {
  ScreenSetup setup;
  std::optional<float> height, size, aside, depth, scale;  // her feet are at -0.83; half of what is seen; a part of the width; hers
  std::optional<Rect> view = std::nullopt;
};

const OrthographicCameraSetup::Place& OrthographicCameraSetup::PlaceFor(ScreenSetup setup) {
  constexpr std::nullopt_t same = std::nullopt;
  constexpr float Aside = 0.25f;
  constexpr Rect Whole{0, 0, 1, 1}, BelowTopBar{0, 0, 1, 0.9f};
  using enum ScreenSetup;
  static const Place places[] = {
      {ChangeToDialogMode, 0.42f, 0.65f, Aside, 4.f, same, Whole},
      {ChangeToShareOutfitMode, same, same, same, 4.f, same, Rect{0, 0.09f, 1, 0.9f}},
      {ResetCameraSettings, 0.f, 1.f, 0.f, 2.f, 0.95f, BelowTopBar},
      {SetupDressupSnapshotCamera, 0.f, same, 0.f, 10.f, 1.03f, Whole},
      {RevertDressupSnapshotCamera, same, same, same, same, 1.f, BelowTopBar},
      {SetupDressupCamera, RoomAbove, same, Aside, 2.f, 1.f, Whole},
      {AvatarZoomToFace, 0.66f, 0.4f, Aside, same, same, same},
      {AvatarResetZoom, RoomAbove, ShownHeight / 2, Aside, 2.f, 1.f, Whole},
  };
  return *std::ranges::find(places, setup, &Place::setup);
}

void OrthographicCameraSetup::ChangeTo(ScreenSetup setup, bool isHeel) {
  constexpr float HeelHeight = 0.05f;
  const Place& place = PlaceFor(setup);
  ::Camera& camera = *Camera;
  if (setup == ScreenSetup::SetupDressupSnapshotCamera) {
    if (!beforePhoto_) beforePhoto_ = Before{camera.Layers, camera.Depth};
    camera.Layers = 1u << AvatarLayer | 1u << AvatarBackgroundLayer;
  }
  if (setup == ScreenSetup::RevertDressupSnapshotCamera && beforePhoto_) {
    camera.Layers = beforePhoto_->layers, camera.Depth = beforePhoto_->depth;
    beforePhoto_.reset();
  }
  if (setup == ScreenSetup::AvatarZoomToFace) followed_ = CharacterTongue;
  if (setup == ScreenSetup::AvatarResetZoom) followed_ = nullptr, lookedAt_ = 0;
  const float raised = setup == ScreenSetup::AvatarZoomToFace && isHeel ? HeelHeight : 0;
  if (place.height) camera.Owner().SetLocalPosition({camera.Owner().LocalPosition().x, *place.height + raised});
  camera.Size = place.size.value_or(camera.Size);
  camera.Depth = place.depth.value_or(camera.Depth);
  camera.View = place.view.value_or(camera.View);
  size_ = place.scale.value_or(size_);
  ShowSize();
  StepAside(place.aside.value_or(aside_));
}

void OrthographicCameraSetup::TakeSnapShotWith2Textures(int width, int height, Captured onCaptured, std::function<void()> onCaptureFailed) {
  StartRoutine(Capture(width, height, std::move(onCaptured), std::move(onCaptureFailed)));
}

// What stands behind her on the screen stays out.
Routine OrthographicCameraSetup::Capture(int width, int height, Captured onCaptured, std::function<void()> onCaptureFailed) {
  co_await EndOfFrame();
  co_await EndOfFrame();
  const auto on = [&](const Color& background) {
    const auto before = std::pair(Camera->Background, Camera->Layers);
    const auto back = std::shared_ptr<void>(nullptr, [&](void*) { std::tie(Camera->Background, Camera->Layers) = before; });
    Camera->Background = background, Camera->Layers = 1u << AvatarLayer;
    return Camera->ToPicture(width, height);
  };
  try {
    const Picture black = on({0, 0, 0}), white = on({1, 1, 1});
    if (onCaptured) onCaptured(white, black);
  } catch (const std::exception& error) {
    LogError(std::string("Capture error:") + error.what());
    if (onCaptureFailed) onCaptureFailed();
  }
}
