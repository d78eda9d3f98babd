#include "core/NotifyProperty.h"

#include "base/Log.h"
#include "engine/loop/MainThread.h"

struct NotifyBinder::Table {
  bool open = true;  // the notifier lives
  int changes = 0;   // that are being told right now
  std::map<std::string_view, std::vector<Binding>> binders;

  // Those without a listener. While a change is being told everyone keeps his place.
  void Sweep(std::vector<Binding>& binders) const {
    if (changes == 0) std::erase_if(binders, [](const Binding& one) { return !one->SelfClass; });
  }
};

INotifyPropertyBase::INotifyPropertyBase() : table_(std::make_shared<NotifyBinder::Table>()) {}
INotifyPropertyBase::~INotifyPropertyBase() { table_->open = false; }

NotifyPropertyBehaviour::~NotifyPropertyBehaviour() = default;

Binding INotifyPropertyBase::File(notify::Property property, Mortal* listener, std::function<void(const NotifyBinder&)> run,
                                  std::function<void()> release) {
  auto binder = std::make_shared<NotifyBinder>(
      NotifyBinder{table_, listener, property.name, property.notifier, std::move(run), std::move(release), {}});
  table_->binders[property.name].push_back(binder);
  return binder;
}

void INotifyPropertyBase::Dispatch(std::shared_ptr<NotifyBinder::Table> table, std::string_view property) {
  const auto found = table->binders.find(property);
  if (found == table->binders.end()) return;
  ++table->changes;
  for (std::size_t i = 0; table->open && i < found->second.size(); ++i) {
    const Binding binder = found->second[i];  // counted: its action may remove it
    if (binder->SelfClass) Safely("showing a change", [&] { binder->run(*binder); });
  }
  --table->changes;
  table->Sweep(found->second);
}

void INotifyPropertyBase::RemoveBind(const Binding& binder) {
  if (binder->release) binder->release();
  const auto table = binder->TargetClass.lock();
  if (!table) return;
  const auto found = table->binders.find(binder->Hash);
  if (found == table->binders.end()) return;
  const Ref<Mortal> listener = binder->SelfClass;
  for (const Binding& one : found->second)
    if (one->SelfClass == listener) one->SelfClass = nullptr;
  table->Sweep(found->second);
}

Binding INotifyPropertyBase::RegisterBind(Binding binder, std::function<void()> onValueChanged, BindRun run) {
  if (!binder) return nullptr;
  binder->OnValueChangedAction = std::move(onValueChanged);
  registered_.push_back(binder);
  if (run == RunOnce) binder->run(*binder);
  return binder;
}

void INotifyPropertyBase::UnregisterBind() {
  for (const Binding& binder : std::exchange(registered_, {})) RemoveBind(binder);
}

void INotifyPropertyBase::PrintBind() {
  for (const Binding& binder : registered_) LogInfo(std::string(binder->notifierType).append("_").append(binder->Hash));
  UnregisterBind();
}

void NotifyPropertyBase::Raise(std::string_view property) {
  if (MainThread::IsHere()) Dispatch(table_, property);
  else MainThread::Post([table = table_, property] { Dispatch(table, property); });
}
