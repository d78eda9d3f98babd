#include "events/collections/CollectionsBingoCardGrid.h"

#include <algorithm>
#include <array>

#include "rewards/RewardManager.h"
#include "ui/AtlasManager.h"

namespace Pellida::CollectionsEvent {

static const Registered<CollectionsBingoCell> registered;
static const Registered<CollectionsBingoCardGrid> registeredGrid;

static constexpr float FlySeconds = 0.3f, PopSeconds = 0.25f, BetweenCells = 0.02f;

void CollectionsBingoCell::ShowItem() {
  static constexpr std::array pins{"sewn_button_rose", "sewn_button_green", "sewn_button"};
  const CollectionContent& content = ViewModel().Content;
  RewardManager::SetRewardImage({content.RewardType(), 1, content.Value}, Product, {});
  Pin->SetSprite(AtlasManager::Instance()->MainUIAtlas->GetSprite(pins[std::size_t(VMIndex) % pins.size()]));
  ShowState();
}

void CollectionsBingoCell::ShowState() {
  const bool isOwned = ViewModel().IsOwned();
  Plate->SetActive(!isOwned), Pin->Owner().SetActive(isOwned), Glow->SetActive(false);
}

void CollectionsBingoCardGrid::RefreshGrid() {
  for (const auto& cell : Rows()) cell->ShowState();
}

int CollectionsBingoCardGrid::PlaceOf(const CollectionContent& content) const {
  const auto cells = Rows();
  const auto isIt = [&](const auto& cell) { return cell->ViewModel().Content.CollectionContentId == content.CollectionContentId; };
  return int(std::ranges::find_if(cells, isIt) - cells.begin());
}

// To the middle, then up and away. A button pops on in its place.
Routine CollectionsBingoCardGrid::OnSelectItem(const CollectionContent& content, Ref<Image> flyer) {
  flight_.Kill();
  RefreshGrid();
  const Ref<CollectionsBingoCell> cell = Rows().at(std::size_t(PlaceOf(content)));
  RewardManager::SetRewardImage({content.RewardType(), 1, content.Value}, flyer, {});
  const Vec2 from = cell->Owner().UiRect().LocalPosition(), middle = Owner().UiRect().Rect().Center(), up = middle + Vec2{0, 700};
  const auto fly = [flyer](Vec2 start, Vec2 end, float smallest, float t) {
    flyer->Owner().UiRect().SetLocalPosition(::Lerp(start, end, t));
    flyer->Owner().SetLocalScale({smallest + (2 - smallest) * t, smallest + (2 - smallest) * t, 1});
  };
  flyer->Owner().SetActive(true);
  flight_ = Tween::Run(this, FlySeconds, [=](float t) { fly(from, middle, 1, t); }).SetEase(Ease::OutQuad);
  Tween::Run(this, PopSeconds, [cell](float t) { if (cell) cell->Pin->Owner().SetLocalScale({t, t, 1}); }).SetEase(Ease::OutBack);
  co_await Seconds(FlySeconds + 0.15f);
  flight_ = Tween::Run(this, FlySeconds, [=](float t) { fly(middle, up, 2, t); }).SetEase(Ease::InQuad);
  co_await Seconds(FlySeconds);
  flyer->Owner().SetActive(false);
}

Routine CollectionsBingoCardGrid::PlayBingoGlowAnim(const CollectionContent& content, BingoType lines) {
  constexpr int Columns = CollectionsService::Columns;
  const int place = PlaceOf(content);
  const auto cells = Rows();
  for (int i = 0; lines != BingoType::Vertical && i < Columns; ++i) {
    cells[std::size_t(place / Columns * Columns + i)]->Glow->SetActive(true);
    co_await Seconds(BetweenCells);
  }
  for (int i = 0; lines != BingoType::Horizontal && i < CollectionsService::Rows; ++i) {
    cells[std::size_t(place % Columns + i * Columns)]->Glow->SetActive(true);
    co_await Seconds(BetweenCells);
  }
}

}  // namespace Pellida::CollectionsEvent
