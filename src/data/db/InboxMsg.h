#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization { class InboxMsg; }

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

  std::shared_ptr<Localization::InboxMsg> InboxMsgLang() const;
  std::string Title() const;
  std::string Text() const;
  std::string ButtonText() const;
  std::string ImagePath() const;  // below the content root

  // The money in it at today's rate. Throws while the remote settings give no rate, as before they have arrived.
  int FinalRewardCoin() const;
  int FinalRewardGem() const;
  int FinalRewardTicket() const;

 private:
  Remembered<Localization::InboxMsg> lang_;
};

}  // namespace Tovani::KIV::DB
