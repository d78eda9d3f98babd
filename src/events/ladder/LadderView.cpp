#include "events/ladder/LadderView.h"

#include "data/GlobalNamingText.h"
#include "engine/loop/Tween.h"
#include "engine/ui/Template.h"
#include "events/ladder/LadderElementView.h"
#include "ui/BindingManager.h"
#include "ui/UIViewController.h"
#include "ui/animations/Vector3Animation.h"

void LadderView::FinishInit() {
  OnTap<&LadderView::BackBtn>([this] { AP->Play("Close", [this] { UIViewController::Instance().CloseView(&ViewModel(), true); }); });
  if (!ViewModel().Ladder) return;  // nothing runs, and there is a way back
  const Ladder& ladder = *ViewModel().Ladder;
  TitleText->SetText(ladder.Name);
  DecriptionText->SetText(ladder.Description);
  CustomBinding<Image>::OnValueChanged(*Banner, ladder.BGPath, {});
  ElementGrid->SetEnabled(false);
  nextLevelToCreate_ = ladder.NextLevel();
  CreateElements();
  OnGameUpdate();
}

void LadderView::OnGameUpdate() {
  UIView::OnGameUpdate();
  if (ViewModel().Ladder) TimerText->SetText(UIViewController::Instance().GetTimeDisplay(ViewModel().Ladder->TimeLeft()));
}

void LadderView::CreateElements() {
  while (int(path_.size()) < MaxCanDisplay && !ViewModel().Ladder->LeftOf(nextLevelToCreate_).empty()) {
    Object& made = Templates::Find(ElementName())->CopyTo(ElementGrid->Owner());
    made.SetActive(true);
    made.UiRect().AnchoredPosition = PlaceAt(int(path_.size()));
    path_.push_back(made.Get<LadderElementView>());
    path_.back()->Init(*this, nextLevelToCreate_++);
  }
}

// 1 2, then 4 3, then 5 6
Vec2 LadderView::PlaceAt(int index) const {
  const int row = index / 2, column = row % 2 == 0 ? index % 2 : 1 - index % 2;
  const Vec2 step = ElementGrid->CellSize + ElementGrid->Spacing;
  return {ElementGrid->CellSize.x / 2 + float(column) * step.x, -ElementGrid->CellSize.y / 2 - float(row) * step.y};
}

// First the rewards fly out.
void LadderView::OnRewardClaimed() {
  isMoving_ = true;
  constexpr float SecondsOfClaim = 1.5f, Pause = 0.1f;
  Tween moves = Tween::Sequence(this);
  for (int i = 0; i < int(path_.size()); ++i) {
    Object& element = path_[std::size_t(i)]->Owner();
    const auto place = [&element] { return element.UiRect().AnchoredPosition; };
    const auto move = [&element](Vec2 at) { element.UiRect().AnchoredPosition = at; };
    const auto shrink = [&element, from = element.LocalScale()](float part) { element.SetLocalScale(from * (1 - part)); };
    Tween step = i == 0 ? Tween::Run(this, ElementMovementSpeed, shrink)
                        : Tween::To(this, place, move, PlaceAt(i - 1), ElementMovementSpeed);
    step.SetEase([curve = ElementAnimation](float t) { return curve.At(t); });
    moves.Insert(SecondsOfClaim + (ElementMovementSpeed * float(i) + 1) / 2, step);
  }
  moves.Append(Tween::Run(this, Pause, [](float) {})).Append([this] { MoveOn(); });
}

void LadderView::MoveOn() {
  isMoving_ = false;
  path_.front()->Owner().Destroy();
  path_.erase(path_.begin());
  UpdateElements();
  const std::size_t known = path_.size();
  CreateElements();
  for (std::size_t i = known; i < path_.size(); ++i) path_[i]->Owner().Get<ScaleAnimation>()->Play();
}

void LadderView::UpdateElements() {
  for (const auto& element : path_) element->UpdateUI();
}
