#pragma once
#include <array>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "base/DateTime.h"
#include "base/NameOf.h"
#include "base/Signal.h"
#include "engine/scene/Object.h"
#include "ui/BaseView.h"

template <class View> concept MayWait = std::derived_from<View, IPopupView> || std::derived_from<View, IQueueView>;

// References, pointers and "this". A callback with anything of its own needs more than a copy of its bytes.
template <class Callback>
concept HoldsOnlyAddresses = std::is_class_v<Callback> && std::is_trivially_copyable_v<Callback> && alignof(Callback) >= alignof(void*);

// Opens, queues and closes the screens, and knows which are open:
//   UIViewController::Instance().LoadView<PopupView>([](auto& view, auto& model) { model.Init(...); });
class UIViewController {
 public:
  static UIViewController& Instance();
  static void Clear();  // forgets the open views and the loads that wait, without closing anything

  // Popups and queued views wait behind an open one of their kind; a second view of a type is refused. A view with a
  // parent view closes with it. Unless an object to hang it under is given it goes to the root of its layer.
  template <class TView, class TViewModel = typename TView::ModelType, class OnLoaded = std::nullptr_t>
    requires(!MayWait<TView> || !HoldsOnlyAddresses<OnLoaded>)  // what they point to may be gone by then: capture values
  void LoadView(OnLoaded onLoaded = nullptr, BaseView* parentView = nullptr, Object* parentTrans = nullptr) {
    std::function<void(BaseView&)> loaded;
    if (std::function<void(TView&, TViewModel&)> given = std::move(onLoaded))
      loaded = [given](BaseView& view) { given(dynamic_cast<TView&>(view), dynamic_cast<TViewModel&>(*view.ViewModelBase())); };
    Load({KindOf<TView>(), std::move(loaded), parentView, parentView != nullptr, parentTrans, parentTrans != nullptr});
  }

  bool CloseView(const BaseViewModel* model, bool unloadAsset = false);
  template <class T> void CloseAllView() { CloseAll(&IsOne<T>); }  // all whose view or view model is a T
  template <class T> Ref<T> GetView() const {
    const auto views = GetViewList<T>();
    return views.empty() ? Ref<T>() : views.front();
  }
  template <class T> std::vector<Ref<T>> GetViewList() const {
    std::vector<Ref<T>> found;
    for (const auto& view : loadedView_)
      if (T* one = dynamic_cast<T*>(view.Get())) found.push_back(Ref<T>(one));
    return found;
  }

  // The actions run for every view of exactly that type, for as long as their owner lives.
  template <class T>
  void RegisterOnViewOpenCloseAction(Mortal* owner, std::function<void(BaseView&)> onOpen, std::function<void(BaseView&)> onClose) {
    if (onOpen) onViewOpenAction_[NameOfType<T>()].Connect(owner, std::move(onOpen));
    if (onClose) onViewCloseAction_[NameOfType<T>()].Connect(owner, std::move(onClose));
  }
  template <class T>
  void UnRegisterOnViewOpenCloseAction(const Mortal* owner) {
    onViewOpenAction_[NameOfType<T>()].Disconnect(owner);
    onViewCloseAction_[NameOfType<T>()].Disconnect(owner);
  }

  template <class TView>
  static constexpr UILayer LayerOf() {
    constexpr bool saysIt = requires { TView::Layer; };
    static_assert(saysIt || !(std::derived_from<TView, IPopupView> || std::derived_from<TView, IHUDView> || std::derived_from<TView, IDebugView>),
                  "The markers of this screen name different layers: give it a Layer of its own.");
    if constexpr (saysIt) return TView::Layer;
    else return UILayer::Middle;
  }
  Signal<> ViewsChanged;  // one has opened or closed

  template <class T> Object& GetParentLayerRoot() { return GetLayer(LayerOf<T>()); }
  Object& GetLayer(UILayer layer);
  template <class T> static constexpr bool IsUIOverlayLayer() { return LayerOf<T>() == UILayer::Overlay; }

  float TopOffset = 0, BottomOffset = 0;  // the room that the head-up display takes
  void SetTopBottomOffSet(float top, float bottom) { TopOffset = top, BottomOffset = bottom; }
  float SafeAreaHeight = 0;
  float UnsafeAreaTopOffsetCoordinateDistance = 0, UnsafeAreaBottomOffsetCoordinateDistance = 0;
  float UnsafeAreaTopOffsetCoordinates = 0, UnsafeAreaBottomOffsetCoordinates = 0;
  float UnsafeAreaRightOffsetCoordinates = 0, UnsafeAreaLeftOffsetCoordinates = 0;

  std::string GetTimeDisplay(TimeSpan left) const;  // "2h 5m "

 private:
  struct Kind {
    std::string_view name;
    const std::type_info* type;
    UILayer layer;
    bool isPopup, isQueued;
  };
  struct Wanted {
    Kind kind;
    std::function<void(BaseView&)> onLoaded;
    Ref<BaseView> parentView;
    bool hasParentView;
    Ref<Object> parentObject;
    bool hasParentObject;
  };
  using Test = bool (*)(const BaseView& view);

  template <class TView>
  static Kind KindOf() {
    return {NameOfType<TView>(), &typeid(TView), LayerOf<TView>(), std::derived_from<TView, IPopupView>, std::derived_from<TView, IQueueView>};
  }
  template <class T>
  static bool IsOne(const BaseView& view) {
    return dynamic_cast<const T*>(&view) || dynamic_cast<const T*>(view.ViewModelBase());
  }

  void Load(Wanted wanted);
  bool TryEnqueueView(const Wanted& wanted, Test isOfThatQueue);
  bool IsOpen(const Kind& kind) const;
  BaseView* Make(const Wanted& wanted);
  void AttachActions(BaseView& view, std::string_view name);
  void ReplaceSingleton(BaseView& view);
  void CloseAll(Test matches);
  static void CloseChildren(BaseView& view);
  bool CloseChild(BaseView& view, const BaseViewModel* model);
  void ForgetClosed();

  std::vector<Ref<BaseView>> loadedView_;
  Ref<BaseView> singletonView_;
  std::map<std::string_view, Signal<BaseView&>> onViewOpenAction_, onViewCloseAction_;
  std::array<Ref<Object>, 7> roots_;
  int generation_ = 0;  // loads that waited before Clear() don't open after it
};
