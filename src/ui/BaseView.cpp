#include "ui/BaseView.h"

#include "base/Log.h"
#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/scene/Graveyard.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutType.h"
#include "shell/FontManager.h"
#include "shell/GameManager.h"
#include "shell/SpawnPool.h"
#include "ui/UIEffectManager.h"

BaseView::~BaseView() = default;

void BaseView::Furnish() {
  TweenTarget = &Owner().UiRect();
  layout::BuildFields(*this, *LayoutType::Of(*this));
}

void BaseView::OnCreated() {
  isInStep_ = true;
  Safely("creating a view", [this] { Create(); });
  isInStep_ = false;
}

void BaseView::OnStart() {
  isInStep_ = true;
  Safely("opening a view", [this] { TellOpened(); });
  Safely("binding a view", [this] { FinishInit(); });
  isInStep_ = false;
  if (const auto close = std::exchange(closing_, nullptr)) close();
}

void BaseView::Create() {
  if (PanelTweenEffect != ::PanelTweenEffect::None && UIEffectManager::Instance())
    UIEffectManager::Instance()->OpenPanelTweenEffect(PanelTweenEffect, *this);
  if (!viewModel_) {  // a row may have been given its entry before it was seen
    Own(MakeViewModel());
    viewModel_->OnViewShowing();
  }
  if (const auto fonts = FontManager::Instance()) fonts->SetFont(Owner());
  if (const auto game = GameManager::Instance()) game->AddOnGameTick<&BaseView::OnGameUpdate>(this);
  else LogWarning("GameManager not found. Ignoring view.OnViewUpdate");
  Init();
}

void BaseView::Own(std::unique_ptr<BaseViewModel> model) {
  own_ = std::move(model);
  SetViewModel(own_.get());
}

void BaseView::SetViewModel(BaseViewModel* model) {
  if (model != viewModel_.Get()) Engine::Instance().Input().ForgetTapIn(Owner());
  viewModel_ = model;
  if (model) model->View = this;
}

// The model's own Close() may still be running.
void BaseView::Detach() {
  viewModel_ = nullptr;
  if (own_) Graveyard::Take(std::move(own_));
}

void BaseView::TellOpened() {
  OnViewOpenned.Run(*this);
  if (viewModel_) viewModel_->OnViewShowed();
  else LogWarning("No ViewModel: " + Name());
}

void BaseView::OnGameUpdate() {
  if (viewModel_) viewModel_->OnViewUpdate();
}

void BaseView::Close(std::function<void()> onClosed, bool cache) {
  if (isInStep_) {
    if (!closing_) closing_ = [this, onClosed, cache] { Close(onClosed, cache); };
    return;
  }
  if (PanelTweenEffect == ::PanelTweenEffect::None || !UIEffectManager::Instance()) return FinalCloseView(std::move(onClosed), cache, true);
  Owner().GetOrAdd<CanvasGroup>().BlocksPointer = true;
  for (const auto& group : Owner().GetAllInChildren<CanvasGroup>()) group->Interactable = false;  // some ignore those above them
  UIEffectManager::Instance()->ClosePanelTweenEffect(PanelTweenEffect, *this,
                                                     [this, onClosed, cache] { FinalCloseView(onClosed, cache, true); });
}

void BaseView::FinalCloseView(std::function<void()> onClosed, bool cache, bool deSpawn) {
  if (cache) {
    SpawnPool::Instance()->DeSpawn(Owner(), true);
  } else {
    if (const auto game = GameManager::Instance()) game->RemoveOnGameTick<&BaseView::OnGameUpdate>(this);
    UnregisterBind();
    if (deSpawn && IsAlive()) Owner().Destroy();  // runs this once more, without a callback, as the destruction step
    if (onClosed) onClosed();
    Detach();
  }
  OnViewClosed.Run(*this);
}

void BaseView::OnDestroyed() {
  if (Engine::Instance().IsLoadingScene()) OnViewClosed.Clear();  // nothing may open while a scene is torn down
  FinalCloseView(nullptr, false, false);
}
