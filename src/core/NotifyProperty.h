#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/NameOf.h"
#include "base/Ref.h"
#include "engine/scene/Component.h"

// How a kind of widget shows a bound value, takes a bound action and lets go of both; written in BindingManager.h.
template <class Widget> struct CustomBinding;
template <class Widget> concept HasCustomBinding = requires { CustomBinding<Widget>::OnUnRegister; };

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
//   RegisterBind(ViewModel().Bind<&WalletViewModel::Coin>(this, [this](int coins) { Show(coins); }), RunOnce);
//   RegisterBind(ViewModel().Bind<&PopupViewModel::Title>(this, Title), RunOnce);
//   RegisterBind(Bind<&PopupView::CloseBtn>(this, [this] { Leave(); }));
class INotifyPropertyBase {
 public:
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

  // As a listener
  Binding RegisterBind(Binding binder, BindRun run = NotYet) { return RegisterBind(std::move(binder), nullptr, run); }
  Binding RegisterBind(Binding binder, std::function<void()> onValueChanged, BindRun run = NotYet);
  void UnregisterBind();
  void PrintBind();  // and unregister: for the debug console
  virtual void Close() { UnregisterBind(); }

 protected:
  INotifyPropertyBase();
  virtual ~INotifyPropertyBase();
  virtual void Raise(std::string_view property) { Dispatch(table_, property); }  // by live index: binders added meanwhile run too
  static void Dispatch(std::shared_ptr<NotifyBinder::Table> table, std::string_view property);  // counted: an action may destroy the notifier

  std::shared_ptr<NotifyBinder::Table> table_;

 private:
  template <class Class, class Member> static Class ClassOf(Member Class::*);
  template <auto Property> using OwnerOf = decltype(ClassOf(Property));

  template <auto Property>
  decltype(auto) Read() const { return std::invoke(Property, static_cast<const OwnerOf<Property>&>(*this)); }
  template <auto Property>
  Binding File(Mortal* listener, std::function<void(const NotifyBinder&)> run, std::function<void()> release = {});
  Binding File(NotifyBinder binder);

  std::vector<Binding> registered_;
};

// The base of view models, services and records. A change raised on a worker reaches the listeners on the main thread.
class NotifyPropertyBase : public Mortal, public INotifyPropertyBase {
 protected:
  void Raise(std::string_view property) override;
};

// The base of views and scene managers; the main thread raises its changes.
class NotifyPropertyBehaviour : public Component, public INotifyPropertyBase {};

namespace notify {
template <class T> struct WidgetIn { using Type = void; };
template <class T> struct WidgetIn<Ref<T>> { using Type = T; };
}

template <auto Property>
Binding INotifyPropertyBase::File(Mortal* listener, std::function<void(const NotifyBinder&)> run, std::function<void()> release) {
  return File({table_, listener, NameOf<Property>(), NameOfType<OwnerOf<Property>>(), std::move(run), std::move(release), {}});
}

template <auto Property, class Action>
Binding INotifyPropertyBase::Bind(Mortal* listener, Action action) {
  using Value = std::remove_cvref_t<decltype(Read<Property>())>;
  using Widget = typename notify::WidgetIn<Value>::Type;
  if constexpr (HasCustomBinding<Widget>) {
    const Value widget = Read<Property>();
    CustomBinding<Widget>::BindOnSelfChange(*widget, listener, action);
    return File<Property>(listener, [action](const NotifyBinder&) { action(); }, [widget] { if (widget) CustomBinding<Widget>::OnUnRegister(*widget); });
  } else {
    return File<Property>(listener, [this, action = std::move(action)](const NotifyBinder&) {
      if constexpr (std::is_invocable_v<const Action&>) action();
      else action(Read<Property>());
    });
  }
}

template <auto Property, class Widget>
Binding INotifyPropertyBase::Bind(Mortal* listener, const Ref<Widget>& widget, std::function<void()> afterwards) {
  const auto show = [this, widget, afterwards = std::move(afterwards)](const NotifyBinder& binder) {
    CustomBinding<Widget>::OnValueChanged(*widget, Read<Property>(), binder.OnValueChangedAction);
    if (afterwards) afterwards();
  };
  return File<Property>(listener, show, [widget] { if (widget) CustomBinding<Widget>::OnUnRegister(*widget); });
}
