#include "avatar/OrthographicCameraSetup.h"

#include "avatar/CharacterComponent.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Screen.h"

namespace {

constexpr float MovementSeconds = 0.5f, FollowSpeed = 1;  // units in a second
constexpr Vec3 FloorBeforeCamera{0, -0.83f, 5};           // she is 1.66 tall and stands in the middle

constexpr float PhotoHeight = 2, AboveHer = 0.05f;  // at least

struct Zoom {
  Vec3 position;
  float scale;
};
constexpr Zoom Zooms[] = {{{}, 1}, {{0, -2.15f}, 2.2f}, {{0, -5}, 4}};
constexpr float PanHeights[] = {-2.15f, -1.075f, 0};

}  // namespace

void OrthographicCameraSetup::OnCreated() {
  Camera = &Owner().AddChild("Camera").Add<::Camera>();
  Camera->Owner().SetLocalPosition({0, RoomAbove, 0});
  Camera->Size = ShownHeight / 2;
  Camera->Depth = 2;
  Camera->Far = 20;  // short of the next figure's place
  Camera->Layers = 1u << AvatarLayer | 1u << AvatarBackgroundLayer;
  CharacterRoot = &Owner().AddChild("CharacterRoot");
  CharacterRoot->SetLayer(AvatarLayer);
  CharacterRoot->SetLocalPosition(FloorBeforeCamera);
}

void OrthographicCameraSetup::SetZoom(int zoomLevel, std::function<void()> cb, bool index) {
  const int figures = CharacterRoot->ChildCount();
  if (figures == 0) return;
  if (zoomLevel == 0) {
    followed_ = nullptr;
    lookedAt_ = 0;
    Stand();
  } else if (zoomLevel == 1 || zoomLevel == 2) {
    followed_ = CharacterTongue;
  }
  const Zoom& zoom = Zooms[zoomLevel == 1 || zoomLevel == 2 ? zoomLevel : 0];
  Move(CharacterRoot->Child(index ? figures - 1 : 0), zoom.position, Vec3(1, 1, 1) * zoom.scale, std::move(cb));
}

void OrthographicCameraSetup::SetPan(int zoomLevel, int panLevel, std::function<void()> cb) {
  if (zoomLevel != 1 || CharacterRoot->ChildCount() == 0) return;
  Object& figure = CharacterRoot->Child(0);
  movement_.Complete(false);
  const float height = panLevel >= 0 && panLevel <= 2 ? PanHeights[panLevel] : 0;
  Move(figure, {0, height}, figure.LocalScale(), std::move(cb));
}

void OrthographicCameraSetup::Move(Object& figure, Vec3 position, Vec3 scale, std::function<void()> cb) {
  movement_.Complete(false);
  movement_ = Tween::Sequence(&figure);
  Object* const moved = &figure;
  movement_.Insert(0, Tween::To(moved, [moved] { return moved->LocalPosition(); },
                                [moved](Vec3 to) { moved->SetLocalPosition(to); }, position, MovementSeconds));
  movement_.Insert(0, Tween::To(moved, [moved] { return moved->LocalScale(); }, [moved](Vec3 to) { moved->SetLocalScale(to); },
                                scale, MovementSeconds));
  if (cb) movement_.Append(std::move(cb));
}

void OrthographicCameraSetup::OnLateFrame() {
  FitIn();
  if (!followed_) return;
  const float reach = FollowSpeed * Engine::Instance().Time.delta;
  lookedAt_ += std::clamp(followed_->Position().x - lookedAt_, -reach, reach);
  Stand();
}

void OrthographicCameraSetup::StepAside(float part) {
  aside_ = part;
  Stand();
}

void OrthographicCameraSetup::Stand() {
  Vec3 place = Camera->Owner().Position();
  place.x = lookedAt_ + aside_ * ShownWidth();
  Camera->Owner().SetPosition(place);
}

float OrthographicCameraSetup::ShownWidth() const {
  return 2 * Camera->Size * Screen::Aspect() * Camera->View.width / Camera->View.height;
}

// Her arms and her gown stay in sight, and from near her face. A raised hand or a tall hat stays where a photo ends. Breathing doesn't
// change her size.
void OrthographicCameraSetup::FitIn() {
  constexpr float Least = 0.82f, Breath = 0.04f, Speed = 0.8f, Above = PhotoHeight / 2 - AboveHer - FloorBeforeCamera.y;
  const Vec2 reach = Reach() * size_;
  const float fit = std::clamp(1 / std::max(reach.x / (0.5f - aside_) / ShownWidth(), reach.y / Above), Least, 1.f);
  const float step = Speed * Engine::Instance().Time.delta;
  if (fit <= fit_ || fit >= fit_ + Breath || fit == 1) fit_ += std::clamp(fit - fit_, -step, step);
  ShowSize();
}

// She becomes smaller around her feet, which stay on the floor; from near, around the middle of the screen.
void OrthographicCameraSetup::ShowSize() {
  const float nearness = CharacterRoot->ChildCount() ? std::clamp(CharacterRoot->Child(0).LocalScale().x - 1, 0.f, 1.f) : 0;
  const float middle = Camera->Owner().LocalPosition().y - FloorBeforeCamera.y;
  CharacterRoot->SetLocalScale(Vec3(1, 1, 1) * (size_ * fit_));
  CharacterRoot->SetLocalPosition(FloorBeforeCamera + Vec3(0, nearness * (1 - fit_) * middle));
}

// To either side of where she stands, and above her feet.
Vec2 OrthographicCameraSetup::Reach() const {
  constexpr float Head = 0.085f, Flesh = 0.035f;
  const auto figure = CharacterRoot->GetInChildren<CharacterComponent>();
  if (!figure) return {Head, 0};
  const Object& she = figure->Owner();
  if (followed_) return {Head * she.LocalScale().x, 0};
  Vec2 reach{figure->WidthOfHem() / 2, figure->Height() * she.LocalScale().y};
  for (const char* end : {"Bip01 L Forearm", "Bip01 R Forearm", "Bip01 L Finger2", "Bip01 R Finger2"})
    if (const Object* bone = she.FindChild(end)) {
      const Vec3 place = CharacterRoot->WorldToLocal().Point(bone->Position()) - she.LocalPosition();
      reach = {std::max(reach.x, std::abs(place.x) + Flesh), std::max(reach.y, place.y + Flesh)};
    }
  return reach;
}

Picture OrthographicCameraSetup::ToPicture(int width, int height) const {
  const Vec3 place = Camera->Owner().Position();
  const float size = Camera->Size;
  const auto back = std::shared_ptr<void>(nullptr, [=, this](void*) {  // on every way out
    Camera->Owner().SetPosition(place);
    Camera->Size = size;
  });
  // Raised hands and tall hats are on it, too: then she is smaller, around her feet.
  const float floor = FloorBeforeCamera.y, top = SceneObjectExtensions::GetBounds(*CharacterRoot).high.y + AboveHer;
  const float more = followed_ ? 1 : std::max(1.f, (top - floor) / (PhotoHeight / 2 - floor));
  Camera->Size = PhotoHeight / 2 * more;
  Camera->Owner().SetPosition({lookedAt_, floor * (1 - more), place.z});
  return Camera->ToPicture(width, height);
}
