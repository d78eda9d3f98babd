#include "data/db/InboxMsg.h"

#include "base/Format.h"
#include "data/Localized.h"
#include "data/localization/InboxMsg.h"
#include "shell/FirebaseRemoteConfigService.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::InboxMsg> InboxMsg::InboxMsgLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetInboxMsgById>(InboxMsgId); });
}
std::string InboxMsg::Title() const { return TextOf<&Localization::InboxMsg::Title>(InboxMsgLang()); }
std::string InboxMsg::Text() const { return TextOf<&Localization::InboxMsg::Text>(InboxMsgLang()); }
std::string InboxMsg::ButtonText() const { return TextOf<&Localization::InboxMsg::ButtonText>(InboxMsgLang()); }
std::string InboxMsg::ImagePath() const { return Format("Images/2x/InboxMsg/{0}.etc2.pvr", InboxMsgId); }

namespace {

using Tag = FirebaseRemoteConfigService::Tag;

int AtTodaysRate(int amount, Tag tag) {
  const std::string text = Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(tag);
  const auto rate = Decimal::Parse(text);
  if (!rate) throw std::invalid_argument("no number in " + FirebaseRemoteConfigService::GetMapperValueByTag(tag) + ": " + text);
  return (amount * *rate).ToInt32();
}

}  // namespace

int InboxMsg::FinalRewardCoin() const { return AtTodaysRate(Coin, Tag::INBOX_MSG_COINS_MULTIPLIER); }
int InboxMsg::FinalRewardGem() const { return AtTodaysRate(Gem, Tag::INBOX_MSG_GEMS_MULTIPLIER); }
int InboxMsg::FinalRewardTicket() const { return AtTodaysRate(Ticket, Tag::INBOX_MSG_TICKETS_MULTIPLIER); }

}  // namespace Tovani::KIV::DB
