#include "ui/NotifyProperty.h"

#include "base/Log.h"
#include "engine/loop/MainThread.h"

struct NotifyBinder::Table {
  bool open = true;  // the notifier lives
  std::map<std::string_view, std::vector<Binding>> binders;
};

INotifyPropertyBase::INotifyPropertyBase() : table_(std::make_shared<NotifyBinder::Table>()) {}
INotifyPropertyBase::~INotifyPropertyBase() { table_->open = false; }

Binding INotifyPropertyBase::File(NotifyBinder binder) {
  auto filed = std::make_shared<NotifyBinder>(std::move(binder));
  table_->binders[filed->Hash].push_back(filed);
  return filed;
}

void INotifyPropertyBase::Dispatch(std::shared_ptr<NotifyBinder::Table> table, std::string_view property) {
  const auto found = table->binders.find(property);
  if (found == table->binders.end()) return;
  for (std::size_t i = 0; table->open && i < found->second.size(); ++i) {
    const Binding binder = found->second[i];  // counted: its action may remove it
    if (binder->SelfClass) Safely("showing a change", [&] { binder->run(*binder); });
  }
}

void INotifyPropertyBase::RemoveBind(const Binding& binder) {
  if (binder->release) binder->release();
  const auto table = binder->TargetClass.lock();
  if (!table) return;
  const auto found = table->binders.find(binder->Hash);
  if (found == table->binders.end()) return;
  std::erase_if(found->second, [&](const Binding& one) { return one == binder || one->SelfClass == binder->SelfClass; });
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
