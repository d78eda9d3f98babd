#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// The texts of a message in the player's inbox.
class InboxMsg : public SQLite::Row<InboxMsg> {
 public:
  int InboxId = 0;
  std::optional<std::string> Title, Text, ButtonText;
  struct Fields : FieldList<&InboxMsg::InboxId, &InboxMsg::Title, &InboxMsg::Text, &InboxMsg::ButtonText> {};
};

}  // namespace Tovani::KIV::Localization
