#include "ui/UIViewController.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Require.h"
#include "data/GlobalNamingText.h"
#include "engine/loop/Engine.h"
#include "shell/SpawnPool.h"

namespace {

std::unique_ptr<UIViewController> controller;
int generations = 0;

constexpr std::array LayerTags{"UnderlayUIRoot", "UIRoot", "AvatarUIRoot", "AvatarUIRoot2", "OverlayUIRoot", "PopupRoot", "ScreenVFXRoot"};

template <class Marker>
bool Is(const BaseView& view) { return dynamic_cast<const Marker*>(&view) != nullptr; }

}  // namespace

UIViewController& UIViewController::Instance() {
  if (!controller) {
    controller = std::make_unique<UIViewController>();
    controller->generation_ = ++generations;
  }
  return *controller;
}

void UIViewController::Clear() { controller.reset(); }

// Opening

void UIViewController::Load(Wanted wanted) {
  if (TryEnqueueView(wanted, &Is<IPopupView>) || TryEnqueueView(wanted, &Is<IQueueView>) || IsOpen(wanted.kind)) return;
  BaseView* view = Make(wanted);
  if (!view) return;
  AttachActions(*view, wanted.kind.name);
  if (Is<ISingletonView>(*view)) ReplaceSingleton(*view);
  (wanted.parentView ? wanted.parentView->ChildViewList : loadedView_).push_back(view);
  if (wanted.onLoaded) wanted.onLoaded(*view);
}

bool UIViewController::TryEnqueueView(const Wanted& wanted, Test isOfThatQueue) {
  if (!(isOfThatQueue == &Is<IPopupView> ? wanted.kind.isPopup : wanted.kind.isQueued)) return false;
  for (const auto& open : loadedView_) {
    if (!open || !isOfThatQueue(*open)) continue;
    open->OnViewClosed += [wanted, generation = generation_](BaseView&) {
      if (controller && controller->generation_ == generation) controller->Load(wanted);
    };
    return true;
  }
  return false;
}

bool UIViewController::IsOpen(const Kind& kind) const {
  return std::any_of(loadedView_.begin(), loadedView_.end(), [&](const auto& view) { return view && typeid(*view) == *kind.type; });
}

BaseView* UIViewController::Make(const Wanted& wanted) {
  if ((wanted.hasParentView && !wanted.parentView) || (wanted.hasParentObject && !wanted.parentObject))
    return nullptr;  // gone while this waited
  Object* screen = SpawnPool::Instance()->Spawn(wanted.kind.name);
  if (!screen) return nullptr;
  screen->SetActive(true);
  screen->SetLocalScale({1, 1, 1});
  screen->SetName(std::string(wanted.kind.name));
  screen->SetParent(wanted.parentObject ? wanted.parentObject.Get() : &GetLayer(wanted.kind.layer), Placing::KeepLocal);
  return screen->Get<BaseView>().Get();
}

void UIViewController::AttachActions(BaseView& view, std::string_view name) {
  const auto tell = [](BaseView&) { Instance().ViewsChanged.Emit(); };
  view.OnViewOpenned += tell;
  view.OnViewClosed += tell;
  if (const auto found = onViewOpenAction_.find(name); found != onViewOpenAction_.end())
    view.OnViewOpenned += [action = found->second](BaseView& opened) { action.Emit(opened); };
  if (const auto found = onViewCloseAction_.find(name); found != onViewCloseAction_.end())
    view.OnViewClosed += [action = found->second](BaseView& closed) { action.Emit(closed); };
}

void UIViewController::ReplaceSingleton(BaseView& view) {
  if (const auto before = std::exchange(singletonView_, Ref<BaseView>(&view))) CloseView(before->ViewModelBase(), true);
}

// Closing

void UIViewController::CloseChildren(BaseView& view) {
  for (const auto& child : std::exchange(view.ChildViewList, {})) {
    if (!child) continue;
    CloseChildren(*child);
    if (auto* model = child->ViewModelBase()) model->Close();
  }
}

bool UIViewController::CloseView(const BaseViewModel* model, bool) {
  bool closedChild = false;
  for (const auto& view : std::vector(loadedView_)) {
    if (!view) continue;
    if (view->ViewModelBase() != model) {
      closedChild = CloseChild(*view, model) || closedChild;
      continue;
    }
    CloseChildren(*view);
    std::erase(loadedView_, view);
    ForgetClosed();
    view->ViewModelBase()->Close();
    return true;
  }
  return closedChild;
}

// Only that child, with its own children; the dress-up screen closes its panels one at a time.
bool UIViewController::CloseChild(BaseView& view, const BaseViewModel* model) {
  auto& children = view.ChildViewList;
  const auto found =
      std::find_if(children.begin(), children.end(), [&](const auto& child) { return child && child->ViewModelBase() == model; });
  if (found == children.end()) return false;
  const Ref<BaseView> child = *found;
  children.erase(found);
  CloseChildren(*child);
  child->ViewModelBase()->Close();
  return true;
}

void UIViewController::CloseAll(Test matches) {
  std::vector<Ref<BaseView>> closing;
  for (const auto& view : std::vector(loadedView_)) {
    if (!view || !view->ViewModelBase() || !matches(*view)) continue;
    closing.push_back(view);
    for (const auto& child : std::exchange(view->ChildViewList, {}))
      if (child && child->ViewModelBase()) child->ViewModelBase()->Close();
    view->ViewModelBase()->Close();
  }
  std::erase_if(loadedView_, [&](const auto& view) { return !view || std::find(closing.begin(), closing.end(), view) != closing.end(); });
}

void UIViewController::ForgetClosed() {
  std::erase_if(loadedView_, [](const auto& view) { return !view; });
}

// Layers

Object& UIViewController::GetLayer(UILayer layer) {
  const std::size_t index = std::size_t(layer) < roots_.size() ? std::size_t(layer) : std::size_t(UILayer::Middle);
  Ref<Object>& root = roots_[index];
  if (!root) root = Engine::Instance().FindByTag(LayerTags[index]);
  return *root;
}

std::string UIViewController::GetTimeDisplay(TimeSpan left) const {
  const auto texts = GlobalNamingText::InUse();
  if (left.ticks <= 0) return texts->ExpiringSoon();
  const bool withMinutes = left.Days() == 0, withSeconds = withMinutes && left.Hours() == 0;
  std::string display;
  if (left.Days() >= 1) display += Format("{0}{1} ", left.Days(), texts->DayShort());
  if (left.Hours() >= 1) display += Format("{0}{1} ", left.Hours(), texts->HourShort());
  if (withMinutes && left.Minutes() >= 1) display += Format("{0}{1} ", left.Minutes(), texts->MinuteShort());
  if (withSeconds && left.Seconds() >= 1) display += Format("{0}{1}", left.Seconds(), texts->SecondShort());
  return display;
}
