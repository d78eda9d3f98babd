#include "inbox/InBoxElementView.h"

#include <algorithm>

#include "base/Contains.h"
#include "challenges/CareerService.h"
#include "contest/ContestResultView.h"
#include "engine/ui/Theme.h"
#include "inbox/InBoxText.h"
#include "inbox/NewsletterPopupView.h"
#include "inbox/PollPopupView.h"
#include "inbox/PolljoyService.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "ui/MainUIAtlas.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<InBoxElementView> registered;
static const Registered<InboxElementAdapter> registeredList;

namespace {

constexpr const char* TutorialEnd = "Finished_Inbox_Tutorial";

struct Emblem {
  std::string_view sprite, tint;
};
Emblem EmblemOf(const InBoxObject& message) {
  if (message.CareerId > 0) return {MainUIAtlas::CategoryDresses, "pale green"};
  if (message.InBoxObjectType == InBoxObjectType::NEWSLETTER) return {MainUIAtlas::SettingMail, "pale violet"};
  return {message.TitleSprite, "pale gold"};
}

// Until that is hers the letter isn't read: the game may end before, and the dot leads her back.
bool HoldsPrize(const InBoxObject& letter) {
  if (letter.IsRewarded) return false;
  if (letter.Poll) return PolljoyService::IsGift(*letter.Poll);
  return letter.InBoxObjectType == InBoxObjectType::CHALLENGE_RESULT ||
         letter.RewardCoin + letter.RewardGem + letter.RewardTicket + letter.RewardProduct > 0;
}

template <class Popup>
void TakeFrom(const std::shared_ptr<InBoxObject>& letter) {
  Popup popup;
  popup.Init(letter);
  popup.OnBtnClicked();
}

}  // namespace

InBoxElementViewModel::InBoxElementViewModel(std::shared_ptr<::InBoxObject> inBoxObject) : InBoxObject(std::move(inBoxObject)) {
  const auto player = UserDataService();
  highlight_ = InBoxObject->CareerId == 1 && player && player->ContainFirstStat("ASK_FOR_RESULT_NOTIFICATION") &&
               !player->ContainFirstStat(TutorialEnd);
}

std::vector<std::shared_ptr<InBoxElementViewModel>> InBoxElementViewModel::All() {
  const auto submitted = CareerService::SubmittedCareerIds();
  std::vector<std::shared_ptr<InBoxElementViewModel>> elements;
  for (const auto& message : Player().InBoxObjectList) {
    const bool isOut = message->CareerId == 0 || Contains(submitted, message->CareerId);
    if (isOut && !message->IsDeleted) elements.push_back(std::make_shared<InBoxElementViewModel>(message));
  }
  std::ranges::reverse(elements);
  return elements;
}

void InBoxElementViewModel::OnBtnClicked() {
  highlight_ = false;
  OnPropertyChanged<&InBoxElementViewModel::Highlight>();
  UserDataService()->LogFirstStat(TutorialEnd);
  Open();
  InBoxObject->IsRead = !HoldsPrize(*InBoxObject);
  UserDataService()->UpdateInBoxObject(InBoxObject);
}

void InBoxElementViewModel::Open() const {
  UIViewController& screens = UIViewController::Instance();
  const auto open = [message = InBoxObject](auto&, auto& popup) { popup.Init(message); };
  switch (InBoxObject->InBoxObjectType) {
    case InBoxObjectType::GIVE_AWAY: return screens.LoadView<NewsletterPopupView>(open);
    case InBoxObjectType::NEWSLETTER:
      return InBoxObject->Poll ? screens.LoadView<PollPopupView>(open) : screens.LoadView<NewsletterPopupView>(open);
    case InBoxObjectType::CHALLENGE_RESULT: return screens.LoadView<ContestResultView>(open);
    default: return;
  }
}

// Nothing is thrown away with a prize in it.
void InBoxElementViewModel::OnDeleteClicked() {
  if (Collect()) UserDataService()->RemoveInBoxObject(*InBoxObject);
}

bool InBoxElementViewModel::Collect() const {
  if (InBoxObject->IsRewarded) return true;
  if (InBoxObject->InBoxObjectType == InBoxObjectType::CHALLENGE_RESULT) {
    ContestResultViewModel result;
    result.Init(InBoxObject);
    result.OnCollectBtnClicked();
    return bool(result.Result().Collect);
  }
  if (!InBoxObject->Poll) TakeFrom<NewsletterPopupViewModel>(InBoxObject);
  else if (PolljoyService::IsGift(*InBoxObject->Poll)) TakeFrom<PollPopupViewModel>(InBoxObject);
  return true;
}

void InBoxElementView::ShowItem() {
  const InBoxObject& message = *ViewModel().InBoxObject;
  const std::string words = InBoxText(message.ShortDescription);
  Title->SetText(InBoxText(message.Title));
  const bool showsIds = GameManager::DebugMode && GameManager::Instance()->ShowDebugUI;
  const std::string description = showsIds ? Format("<size=75%>{0}\n{1}</size>", words, message.Id) : words;
  Description->SetText(description);
  Description->Owner().SetActive(!description.empty());
  const Emblem emblem = EmblemOf(message);
  Icon->SetSprite(Templates::FindSprite(emblem.sprite));
  Disc->Color = Theme::Instance().Color(message.IsRead ? "sand" : emblem.tint);
  NonReadBG->SetActive(!message.IsRead);
  Indicator->SetActive(!message.IsRead);
  ReadBG->SetActive(message.IsRead);
  DelBtn->Owner().SetActive(message.IsRead);
  OnTap<&InBoxElementView::Btn>([this] { ViewModel().OnBtnClicked(); });
  OnTap<&InBoxElementView::DelBtn>([this] { ViewModel().OnDeleteClicked(); });
  Follow<&InBoxElementViewModel::Highlight>([this](bool isOn) { ShowHighlight(isOn); });
}

void InBoxElementView::ShowHighlight(bool isOn) {
  UIEffectManager& effects = *UIEffectManager::Instance();
  if (isOn) effects.Highlight(RectTransform(), false, {.withMask = true, .forDrag = true});
  else if (effects.IsHightlightTarget(*this)) effects.DisableHighlight(RectTransform());
}
