#include "engine/ui/CanvasGroup.h"

#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/WidgetParts.h"

GroupState GroupState::Within(const CanvasGroup& group) const {
  const GroupState above = group.IgnoreParentGroups ? GroupState() : *this;
  return {above.alpha * group.Alpha, above.interactable && group.Interactable, above.blocksPointer && group.BlocksPointer};
}

GroupState GroupState::Of(const Object& widget) {
  GroupState state;
  for (const Object* at = &widget; at; at = at->Parent()) {
    const CanvasGroup* group = at->FindUiRect() ? at->FindUiRect()->Parts().Group : nullptr;
    if (!group || !group->IsEnabled()) continue;
    state = {state.alpha * group->Alpha, state.interactable && group->Interactable, state.blocksPointer && group->BlocksPointer};
    if (group->IgnoreParentGroups) break;
  }
  return state;
}
