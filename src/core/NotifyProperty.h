#pragma once
#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/NameOf.h"
#include "base/Ref.h"
#include "base/Signal.h"
#include "engine/scene/Component.h"

// How a kind of widget shows a bound value, tells what the player does with it, and lets go of both. All of them stand in
// BindingManager.h, which every view includes.
template <class Widget> struct CustomBinding;
template <class Widget> concept ShowsValues = requires { &CustomBinding<Widget>::OnUnRegister; };
template <class Widget> concept TellsTaps = requires { &CustomBinding<Widget>::BindOnSelfChange; };
template <class Widget> concept TellsChanges = requires(Widget& widget) { CustomBinding<Widget>::Changed(widget); };

namespace notify {
template <class T> struct WidgetIn { using Type = void; };
template <class T> struct WidgetIn<Ref<T>> { using Type = T; };
template <auto Field> using WidgetOf = typename WidgetIn<typename fields::Field<Field>::Type>::Type;

struct Property {
  std::string_view name, notifier;
};
}

// One binding of a notifier's property to something of a listener.
struct NotifyBinder {
  struct Table;
  std::weak_ptr<Table> TargetClass;   // the notifier
  Ref<Mortal> SelfClass;              // the listener
  std::string_view Hash;              // the property's name
  std::string_view notifierType;
  std::function<void(const NotifyBinder&)> run;
  std::function<void()> release;      // of the widget that it bound, if any
  std::function<void()> OnValueChangedAction;  // the value is shown; for pictures that is when they have loaded
};
using Binding = std::shared_ptr<NotifyBinder>;

enum BindRun { NotYet, RunOnce };

// Tells listeners about changes of its properties, which are named by pointer to a field or getter, and remembers as a
// listener what it has bound elsewhere:
//   Follow<&UserDataService::Coin>(*UserDataService(), CoinText);
//   OnTap<&PopupView::CloseBtn>([this] { Leave(); });
//   OnChange<&SettingView::SoundToggle>([this](bool on) { ViewModel().SetSound(on); });
class INotifyPropertyBase {
  template <class Class, class Member> static Class ClassOf(Member Class::*);

 public:
  template <auto Property> using OwnerOf = decltype(ClassOf(Property));

  INotifyPropertyBase(const INotifyPropertyBase&) = delete;
  INotifyPropertyBase& operator=(const INotifyPropertyBase&) = delete;

  // To an action that takes the value or nothing. For a button of this object itself: to its click.
  template <auto Property, class Action>
  Binding Bind(Mortal* listener, Action action);
  // To a widget that shows the value.
  template <auto Property, class Widget>
  Binding Bind(Mortal* listener, const Ref<Widget>& widget, std::function<void()> afterwards = {});

  template <auto Property>
  void OnPropertyChanged() { Raise(NameOf<Property>()); }

  // Drops every binding that the binder's listener has on the property, and releases the binder's widget.
  static void RemoveBind(const Binding& binder);

  // As a listener. A widget shows the notifier's property, or an action takes it: now, and after each change. A picture may
  // come late; what is to happen then is said last.
  template <auto Property, std::derived_from<INotifyPropertyBase> Notifier, class Shown>
  Binding Follow(Notifier& notifier, Shown shown, std::function<void()> whenShown = {}) {
    static_assert(std::derived_from<Notifier, OwnerOf<Property>>, "This property belongs to another class than the one followed.");
    return RegisterBind(notifier.template Bind<Property>(Self(), std::move(shown)), std::move(whenShown), RunOnce);
  }
  // What the player does with a widget of this object. A change brings the new value, for those who want it.
  template <auto Widget>
  Binding OnTap(std::function<void()> action) {
    static_assert(TellsTaps<notify::WidgetOf<Widget>>,
                  "The player can't tap this kind of widget. ui/BindingManager.h has those that can be bound.");
    return RegisterBind(Bind<Widget>(Self(), std::move(action)));
  }
  template <auto Widget, class Action>
  Binding OnChange(Action action) {
    static_assert(TellsChanges<notify::WidgetOf<Widget>>,
                  "The player can't change this kind of widget. ui/BindingManager.h has those that can be bound.");
    return RegisterBind(Bind<Widget>(Self(), std::move(action)));
  }

  Binding RegisterBind(Binding binder, BindRun run = NotYet) { return RegisterBind(std::move(binder), nullptr, run); }
  Binding RegisterBind(Binding binder, std::function<void()> onValueChanged, BindRun run = NotYet);
  void UnregisterBind();
  void PrintBind();  // and unregister: for the debug console
  virtual void Close() { UnregisterBind(); }

 protected:
  INotifyPropertyBase();
  virtual ~INotifyPropertyBase();
  virtual void Raise(std::string_view property) { Dispatch(table_, property); }  // by live index: binders added meanwhile run too
  // The table is counted: an action may destroy the notifier.
  static void Dispatch(std::shared_ptr<NotifyBinder::Table> table, std::string_view property);

  std::shared_ptr<NotifyBinder::Table> table_;

 private:
  Mortal* Self() { return dynamic_cast<Mortal*>(this); }

  template <auto Property>
  decltype(auto) Read() const { return std::invoke(Property, static_cast<const OwnerOf<Property>&>(*this)); }
  template <auto Property>
  static constexpr notify::Property Named{NameOf<Property>(), NameOfType<OwnerOf<Property>>()};
  Binding File(notify::Property property, Mortal* listener, std::function<void(const NotifyBinder&)> run,
               std::function<void()> release = {});
  template <class Widget, class Action>
  Binding BindOwn(notify::Property property, Mortal* listener, const Ref<Widget>& widget, Action action);

  std::vector<Binding> registered_;
};

// The base of view models, services and records. A change raised on a worker reaches the listeners on the main thread.
class NotifyPropertyBase : public Mortal, public INotifyPropertyBase {
 protected:
  void Raise(std::string_view property) override;
};

// The base of views and scene managers; the main thread raises its changes.
class NotifyPropertyBehaviour : public Component, public INotifyPropertyBase {
 public:
  ~NotifyPropertyBehaviour() override;
};

template <auto Property, class Action>
Binding INotifyPropertyBase::Bind(Mortal* listener, Action action) {
  using Value = std::remove_cvref_t<decltype(Read<Property>())>;
  using Widget = typename notify::WidgetIn<Value>::Type;
  constexpr bool isOwnWidget = std::is_member_object_pointer_v<decltype(Property)> && std::derived_from<OwnerOf<Property>, Component> &&
                               std::derived_from<Widget, Component>;
  if constexpr (isOwnWidget) {
    static_assert(TellsTaps<Widget> || TellsChanges<Widget>,
                  "The player can't tap or change this kind of widget. ui/BindingManager.h has those that can be bound.");
    return BindOwn(Named<Property>, listener, Read<Property>(), std::move(action));
  } else {
    return File(Named<Property>, listener, [this, action = std::move(action)](const NotifyBinder&) {
      if constexpr (std::is_invocable_v<const Action&>) action();
      else action(Read<Property>());
    });
  }
}

template <class Widget, class Action>
Binding INotifyPropertyBase::BindOwn(notify::Property property, Mortal* listener, const Ref<Widget>& widget, Action action) {
  using Custom = CustomBinding<Widget>;
  if constexpr (TellsChanges<Widget>) {
    const auto tell = [action = std::move(action)](const auto& value) {
      if constexpr (std::is_invocable_v<const Action&>) action();
      else action(value);
    };
    const auto heard = std::make_shared<Connection>(Custom::Changed(*widget).Connect(Weakly(listener, tell)));
    return File(property, listener, [](const NotifyBinder&) {}, [heard] { heard->Cut(); });
  } else {
    Custom::BindOnSelfChange(*widget, listener, action);
    return File(property, listener, [action](const NotifyBinder&) { action(); }, [widget] { if (widget) Custom::OnUnRegister(*widget); });
  }
}

template <auto Property, class Widget>
Binding INotifyPropertyBase::Bind(Mortal* listener, const Ref<Widget>& widget, std::function<void()> afterwards) {
  static_assert(ShowsValues<Widget>,
                "This kind of widget can't show a value by itself. ui/BindingManager.h has those that can be bound.");
  const auto show = [this, widget, afterwards = std::move(afterwards)](const NotifyBinder& binder) {
    CustomBinding<Widget>::OnValueChanged(*widget, Read<Property>(), binder.OnValueChangedAction);
    if (afterwards) afterwards();
  };
  return File(Named<Property>, listener, show, [widget] { if (widget) CustomBinding<Widget>::OnUnRegister(*widget); });
}
