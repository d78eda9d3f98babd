#include "player/screens/ProfileInfoElementView.h"

#include "engine/ui/LayoutType.h"
#include "ui/BindingManager.h"
#include "ui/Sample.h"

static const Registered<ProfileInfoElementView> registered;
static const Registered<ProfileInfoListAdapter> registeredList;
static const Sample<ProfileInfoElementView> sample([](auto& row) {
  static ProfileInfoElementViewModel top("Top score", "97%", "challenges");
  row.SetItemData(&top, 0);
});

void ProfileInfoElementView::ShowItem() {
  Follow<&ProfileInfoElementViewModel::Title>(Title);
  Follow<&ProfileInfoElementViewModel::Value>(Value);
  Follow<&ProfileInfoElementViewModel::IconName>(Icon);
}
