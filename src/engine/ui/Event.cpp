#include "engine/ui/Event.h"

#include "base/Parse.h"
#include "engine/ui/LayoutType.h"

void LayoutEvent::Invoke() const {
  if (target) LayoutType::Of(*target)->call(*target, method, argument);
}

bool LayoutEvent::Wire(const std::string& call, const Object& from) {
  const std::size_t open = call.find('(');
  method = call.substr(0, open);
  if (open != std::string::npos) argument = ParseInt(std::string_view(call).substr(open + 1, call.size() - open - 2)).value_or(0);
  for (const Object* at = &from; at; at = at->Parent())
    for (const auto& component : at->GetAll<Component>())
      if (const LayoutType* type = LayoutType::Of(*component); type && type->hasMethod(method)) return target = component, true;
  return false;
}
