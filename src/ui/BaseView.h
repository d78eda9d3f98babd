#pragma once
#include <memory>
#include <vector>

#include "base/Methods.h"
#include "engine/ui/RectTransform.h"
#include "ui/BaseViewModel.h"
#include "ui/BindingManager.h"
#include "ui/Markers.h"

enum class PanelTweenEffect { None, UpDown, LeftRight, Pop };

// The component that makes a template a screen or a row of a list. It makes its view model, shows what that says, and
// hands on what the player does.
class BaseView : public NotifyPropertyBehaviour {
 public:
  ::PanelTweenEffect PanelTweenEffect = ::PanelTweenEffect::None;  // how it opens and closes
  Ref<RectTransform> TweenTarget;                                  // what moves then; all of it, unless the layout says more
  struct Fields : FieldList<&BaseView::PanelTweenEffect, &BaseView::TweenTarget> {};
  struct Methods : MethodList<> {};

  ~BaseView() override;

  std::vector<Ref<BaseView>> ChildViewList;
  Chain<BaseView&> OnViewOpenned, OnViewClosed;

  // Steps for the concrete views. One may close its own screen: it still runs to its end, with all widgets there.
  virtual void Init() {}        // at creation: the view model exists and is not initialised yet
  virtual void FinishInit() {}  // before the first frame, with the view model initialised: here widgets are bound
  virtual void OnGameUpdate();  // every second

  // With the closing transition, during which the view shows but no longer reacts.
  virtual void Close(std::function<void()> onClosed, bool cache);
  void FinalCloseView(std::function<void()> onClosed, bool cache, bool deSpawn);
  using INotifyPropertyBase::Close;

  BaseViewModel* ViewModelBase() const { return viewModel_.Get(); }
  // A row of a list shows models that the list owns.
  void SetViewModel(BaseViewModel* model);

  void Furnish();
  void OnCreated() final;
  void OnStart() final;
  void OnDestroyed() final;

 protected:
  virtual std::unique_ptr<BaseViewModel> MakeViewModel() const = 0;

 private:
  friend class UIViewController;
  void Create();
  void TellOpened();
  void Own(std::unique_ptr<BaseViewModel> model);
  void Detach();

  std::unique_ptr<BaseViewModel> own_;
  Ref<BaseViewModel> viewModel_;
  bool isInStep_ = false;
  std::function<void()> closing_;  // asked for by one of its own steps
};

// What a layout finds in a view, beyond what every view has:  struct Fields : ViewFields<&PopupView::Title, &PopupView::Body> {};
template <auto... Own>
struct ViewFields : JoinedFields<BaseView::Fields, FieldList<Own...>> {};

template <class TViewModel>
class View : public BaseView {
 public:
  using ModelType = TViewModel;
  TViewModel& ViewModel() const { return dynamic_cast<TViewModel&>(*Ref<BaseViewModel>(ViewModelBase())); }

  // The same for a property of the view model:  Follow<&PopupViewModel::Title>(Title);
  using INotifyPropertyBase::Follow;
  template <auto Property, class Shown>
  Binding Follow(Shown shown, std::function<void()> whenShown = {}) {
    return Follow<Property>(ViewModel(), std::move(shown), std::move(whenShown));
  }

 protected:
  std::unique_ptr<BaseViewModel> MakeViewModel() const override { return std::make_unique<TViewModel>(); }
};

template <class TViewModel>
class UIView : public View<TViewModel> {
 public:
  ::RectTransform& RectTransform() const { return this->Owner().UiRect(); }
  static std::shared_ptr<::LocalizationService> LocalizationService() { return BaseViewModel::LocalizationService(); }
  static std::shared_ptr<const ::GlobalNamingText> GlobalNamingText() { return BaseViewModel::GlobalNamingText(); }
};
