#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A letter that the game itself puts into the player's inbox, with money in it.
class InboxMsg : public SQLite::Row<InboxMsg> {
 public:
  int InboxMsgId = 0;
  std::optional<std::string> Tag;
  int Coin = 0, Gem = 0, Ticket = 0;
  bool HasImage = false;
  bool AutoShow = false;
  bool KeepInInbox = false;  // once it is read
  struct Fields : FieldList<&InboxMsg::InboxMsgId, &InboxMsg::Tag, &InboxMsg::Coin, &InboxMsg::Gem, &InboxMsg::Ticket,
                            &InboxMsg::HasImage, &InboxMsg::AutoShow, &InboxMsg::KeepInInbox> {};
};

}  // namespace Tovani::KIV::DB
