#pragma once
#include "engine/graphics/Camera.h"
#include "engine/loop/Tween.h"
#include "engine/scene/Object.h"

// Where the camera stands for one kind of screen. No screen of the game asks for these; they can be tried on the gallery's stage.
enum class ScreenSetup {
  ChangeToDialogMode, ChangeToShareOutfitMode, ResetCameraSettings, SetupDressupSnapshotCamera, RevertDressupSnapshotCamera,
  SetupDressupCamera, AvatarZoomToFace, AvatarResetZoom
};

// A camera and the place in front of it where a figure stands. Zooming moves the figure, not the camera, which only follows
// her mouth sideways.
class OrthographicCameraSetup : public Component {
 public:
  // What scene layers mean to these cameras. They don't see layer 0.
  static constexpr int AvatarLayer = 8, AvatarBackgroundLayer = 9;

  Ref<::Camera> Camera;
  Ref<Object> CharacterRoot;    // the figures are its children
  Ref<Object> CharacterTongue;  // of the figure that stands there

  // 0: all of her, 1: her upper half, 2: her face. Nothing happens, and nobody is called, without a figure.
  void SetZoom(int zoomLevel, std::function<void()> cb = {}, bool index = false);  // index: the last figure, not the first
  void SetPan(int zoomLevel, int panLevel, std::function<void()> cb = {});         // at zoom 1 only: 0 up, 2 down to her feet
  void KillAnimations() { movement_.Kill(); }
  // She stands so far left of the middle, in widths of the screen, and is small enough for the room there. What is behind her stays.
  void StepAside(float part);
  void ChangeTo(ScreenSetup setup, bool isHeel = false);  // on high heels her face is higher
  Picture ToPicture(int width, int height) const;  // her photo: in the middle, however she stands on the screen

  // As she stands on the screen at the end of the next frame, once on white and once on black: they differ where she doesn't cover
  // what is behind her.
  using Captured = std::function<void(const Picture& white, const Picture& black)>;
  void TakeSnapShotWith2Textures(int width, int height, Captured onCaptured, std::function<void()> onCaptureFailed = {});

  void OnCreated() override;
  void OnLateFrame() override;

 private:
  static constexpr float ShownHeight = 2.3f, RoomAbove = 0.095f;  // for the head-up display, less below her feet
  struct Place;
  struct Before {
    std::uint32_t layers;
    float depth;
  };
  static const Place& PlaceFor(ScreenSetup setup);
  void Stand();
  float ShownWidth() const;
  void FitIn();
  void ShowSize();
  Vec2 Reach() const;
  Routine Capture(int width, int height, Captured onCaptured, std::function<void()> onCaptureFailed);
  void Move(Object& figure, Vec3 position, Vec3 scale, std::function<void()> cb);

  Tween movement_;
  Ref<Object> followed_;
  float lookedAt_ = 0, aside_ = 0;  // a place, and a part of the width
  float size_ = 1, fit_ = 1;        // of the figures: as set up, and what is left of it beside a panel
  std::optional<Before> beforePhoto_;
};
