#pragma once
#include "base/Needed.h"
#include "engine/ui/InputField.h"
#include "inbox/InBoxObject.h"
#include "rewards/RewardData.h"
#include "ui/BaseView.h"
#include "ui/widgets/SelectButton.h"

enum class PollType { OpenEnd, Image, Text, Reward };

// Asks the player something and thanks for the answer. Some polls ask nothing and only give.
class PollPopupViewModel : public BaseViewModel {
 public:
  std::shared_ptr<::InBoxObject> InBoxObject;
  ::PollType PollType = ::PollType::OpenEnd;

  void Init(std::shared_ptr<::InBoxObject> inBoxObject);
  const InBoxPoll& Poll() const { return Needed(Needed(InBoxObject).Poll); }
  static std::optional<RewardData> RewardOf(const InBoxPoll& poll);  // as its code says

  int SelectedIndex() const { return selectedIndex_; }  // below zero: none yet
  void OnSelect(int index, std::string text);
  bool CanConfirm() const { return !selectedText_.empty(); }

  void OnBtnClicked();
  void OnCloseClicked();

 private:
  void RewardPoll();

  int selectedIndex_ = -1;
  std::string selectedText_;
};

class PollPopupView : public UIView<PollPopupViewModel>, public IPopupView {
 public:
  Ref<::Text> Title;
  Ref<RawImage> ChosenImage;  // the chosen picture, large
  Ref<Object> ChoiceImages, ChoiceTexts;
  Ref<SelectButton> ChoiceImage, ChoiceText;  // the patterns
  Ref<InputField> OpenEndInput;
  Ref<Object> Reward;
  Ref<Image> RewardImage;
  Ref<::Text> RewardAmountText;
  Ref<Button> ConfirmBtn, CloseBtn;
  struct Fields : ViewFields<&PollPopupView::Title, &PollPopupView::ChosenImage, &PollPopupView::ChoiceImages,
                             &PollPopupView::ChoiceTexts, &PollPopupView::ChoiceImage, &PollPopupView::ChoiceText,
                             &PollPopupView::OpenEndInput, &PollPopupView::Reward, &PollPopupView::RewardImage,
                             &PollPopupView::RewardAmountText, &PollPopupView::ConfirmBtn, &PollPopupView::CloseBtn> {};

  void FinishInit() override;

 private:
  void AddChoice(const SelectButton& pattern, Object& parent, const std::string& text, const std::string& image);
  void ShowChoice();
  void ShowReward(const InBoxPoll& poll);

  std::vector<Ref<SelectButton>> choices_;
};
