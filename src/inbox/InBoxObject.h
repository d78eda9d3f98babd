#pragma once
#include <memory>
#include <string>
#include <vector>

#include "base/Fields.h"
#include "messages/ContestEntityInfo.h"

enum class InBoxObjectType { NONE, GIVE_AWAY, DAILY_REWARD, CHALLENGE_RESULT, NEWSLETTER };

// A question to the player, with a reward for the answer.
struct InBoxPoll {
  std::string AppName, AppId;
  std::vector<std::string> ChoiceImageUrl, ChoiceUrl, Choices;
  std::string SubmitButtonText, UserId, UserType;
  int VirtualAmount = 0;
  std::string VirtualCurrency, Response, CollectMsgText, ThankyouMsgText, VirtualRewardAnswer, PollId, PollToken, PollText, PollRewardImageUrl, Type;
  struct Fields : FieldList<&InBoxPoll::AppName, &InBoxPoll::AppId, &InBoxPoll::ChoiceImageUrl, &InBoxPoll::ChoiceUrl, &InBoxPoll::Choices,
                            &InBoxPoll::SubmitButtonText, &InBoxPoll::UserId, &InBoxPoll::UserType, &InBoxPoll::VirtualAmount,
                            &InBoxPoll::VirtualCurrency, &InBoxPoll::Response, &InBoxPoll::CollectMsgText, &InBoxPoll::ThankyouMsgText,
                            &InBoxPoll::VirtualRewardAnswer, &InBoxPoll::PollId, &InBoxPoll::PollToken, &InBoxPoll::PollText,
                            &InBoxPoll::PollRewardImageUrl, &InBoxPoll::Type> {};
};

// One message of the player's inbox.
struct InBoxObject {
  std::string Id;
  ::InBoxObjectType InBoxObjectType = ::InBoxObjectType::NONE;
  std::string TitleSprite, Title, ShortDescription;
  std::shared_ptr<::ContestEntityInfo> ContestEntityInfo;  // of a contest's result
  std::string FullDescription, DescriptionImage;
  int RewardCoin = 0, RewardGem = 0, RewardTicket = 0, RewardProduct = 0;
  bool IsRead = false, IsRewarded = false, IsDeleted = false;
  int CareerId = 0;  // of a career's result
  std::shared_ptr<InBoxPoll> Poll;
  std::string ButtonText;
  struct Fields : FieldList<&InBoxObject::Id, &InBoxObject::InBoxObjectType, &InBoxObject::TitleSprite, &InBoxObject::Title,
                            &InBoxObject::ShortDescription, &InBoxObject::ContestEntityInfo, &InBoxObject::FullDescription,
                            &InBoxObject::DescriptionImage, &InBoxObject::RewardCoin, &InBoxObject::RewardGem, &InBoxObject::RewardTicket,
                            &InBoxObject::RewardProduct, &InBoxObject::IsRead, &InBoxObject::IsRewarded, &InBoxObject::IsDeleted,
                            &InBoxObject::CareerId, &InBoxObject::Poll, &InBoxObject::ButtonText> {};
};
