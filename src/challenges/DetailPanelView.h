#pragma once
#include "base/DateTime.h"
#include "challenges/CareerHintElementView.h"
#include "challenges/RequirementElementView.h"
#include "dressup/ProductScreens.h"
#include "engine/loop/Tween.h"
#include "engine/ui/ScrollView.h"
#include "rewards/TransactionPlace.h"

namespace Tovani::KIV::DB { class DealTheme; }

// What she wears, beside what the challenge asks for. Once all of that is met, and everything she wears is the player's, she is
// photographed.
class DetailPanelViewModel : public BaseViewModel {
 public:
  // Contests, careers, requests and battles differ in these.
  struct Challenge {
    std::string Title, Description;
    RequirementList::Items Requirements;
    CareerHintList::Items Hints;
    std::string SubmitText;
    TransactionPlace Place = TransactionPlace::NONE;  // where missing products are paid for
    bool TakesMissingProducts = false;                // from beginners
    RequirementList::Items Bonuses, Restrictions;     // these needn't be met
    bool HighlightsSubmit = true;
    DateTime Closes;               // to looks; or never
    bool CanGoOnUnbought = false;  // dressing her, beside the offer to buy
  };

  void Init(Challenge challenge, DressupViewModel& dressup);
  const Challenge& Shown() const { return challenge_; }

  bool IsComplete() const;  // as the challenge wants it
  bool ShowSubmitBtn() const { return IsComplete() && (notOwned_.empty() || challenge_.TakesMissingProducts); }
  bool ShowBuyItem() const { return IsComplete() && !ShowSubmitBtn(); }
  std::string TimeLeft() const;                                // for submitting a look; or nothing
  int NotOwnedCount() const { return int(notOwned_.size()); }  // of what she wears, without what is rented
  int Price(CurrencyType currency) const;                      // of all of that
  std::shared_ptr<Tovani::KIV::DB::DealTheme> Deal() const;    // clothes for it, until they are bought; or none

  void OnViewUpdate() override { BaseViewModel::OnViewUpdate(), OnPropertyChanged<&DetailPanelViewModel::TimeLeft>(); }
  void OnSubmitBtnClicked();
  void OnDealButtonClicked();
  void OnBuyBtnClicked();  // and on to the photo
  void OnNoBtnClicked();   // to the list of what she wears
  bool PlayClose = true;   // raised when the panel is to slide out

 private:
  void AnimClose() { OnPropertyChanged<&DetailPanelViewModel::PlayClose>(); }

  Challenge challenge_;
  Ref<DressupViewModel> dressup_;
  std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> notOwned_;
};

class DetailPanelView : public UIView<DetailPanelViewModel>, public IDressupPanel {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<::RectTransform> Positioner;  // the part that slides
  Ref<::Text> Title, Description, Timer;
  Ref<Object> TimerContainer;
  Ref<::RequirementList> RequirementList, BonusList, RestrictionList;
  Ref<Object> BonusSection, RestrictionSection;
  Ref<::Text> BonusCount, RestrictionCount;
  Ref<::CareerHintList> CareerHintList;
  Ref<Button> StyleLookBtn, SubmitBtn, IncompleteBtn;
  Ref<Object> BuyItemContainer, CoinContainer, GemContainer, IncompleteDescription;
  Ref<::Text> BuyMsg, CoinText, GemText;
  Ref<Button> BuyBtn, NoBtn, DealButton;
  Ref<ScrollView> ScrollRect;
  Ref<Button> BtnScrollTop, BtnScrollBottom;  // restrictions make it long
  struct Fields : ViewFields<&DetailPanelView::Positioner, &DetailPanelView::Title, &DetailPanelView::Description,
                             &DetailPanelView::Timer, &DetailPanelView::TimerContainer, &DetailPanelView::RequirementList,
                             &DetailPanelView::BonusList, &DetailPanelView::RestrictionList, &DetailPanelView::BonusSection,
                             &DetailPanelView::RestrictionSection, &DetailPanelView::BonusCount, &DetailPanelView::RestrictionCount,
                             &DetailPanelView::CareerHintList, &DetailPanelView::StyleLookBtn, &DetailPanelView::SubmitBtn,
                             &DetailPanelView::IncompleteBtn, &DetailPanelView::BuyItemContainer, &DetailPanelView::CoinContainer,
                             &DetailPanelView::GemContainer, &DetailPanelView::BuyMsg, &DetailPanelView::CoinText,
                             &DetailPanelView::GemText, &DetailPanelView::BuyBtn, &DetailPanelView::NoBtn,
                             &DetailPanelView::DealButton, &DetailPanelView::IncompleteDescription, &DetailPanelView::ScrollRect,
                             &DetailPanelView::BtnScrollTop, &DetailPanelView::BtnScrollBottom> {};

  void FinishInit() override;
  void MovePanel(float position) override;

 private:
  static void ShowSection(Object& section, ::RequirementList& list, ::Text& count, const RequirementList::Items& rows);
  void ShowActions();
  void ShowPrice(CurrencyType currency, Object& container, ::Text& text);
  void ConnectScrolling();
  void ShowScrollButtons();
  void Leave();

  Tween sliding_;
  bool isLeaving_ = false;
};
