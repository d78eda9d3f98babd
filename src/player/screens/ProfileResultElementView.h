#pragma once
#include "challenges/CareerInfo.h"
#include "messages/ContestEntityInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "ui/lists/ElementGridAdapter.h"

// A look that the player has entered for a career stage or for a contest.
class ProfileResultElementViewModel : public UICollectionViewModel {
 public:
  explicit ProfileResultElementViewModel(std::shared_ptr<::CareerInfo> career);
  explicit ProfileResultElementViewModel(std::shared_ptr<ContestEntityInfo> contest);

  const std::shared_ptr<::CareerInfo> CareerInfo;  // one of the two
  const std::shared_ptr<ContestEntityInfo> ContestInfo;
  const DateTime CompleteDateTime;

  std::string Name() const;
  std::string ImagePath() const;
  std::string TypeIcon() const { return ContestInfo && ContestInfo->IsMakeupContest() ? "category_lips" : "category_dresses"; }
  std::string Rank() const;  // the score, or how long it takes to come
  void OnBtnClicked();

 private:
  std::optional<int> Score() const;
};

class ProfileResultElementView : public UICollectionView<ProfileResultElementViewModel> {
 public:
  Ref<Object> LoadingSpin;
  Ref<RawImage> Picture;
  Ref<::Text> Rank, ContestName;
  Ref<Button> Btn;
  Ref<Image> ContestTypeIcon;
  struct Fields : ViewFields<&ProfileResultElementView::LoadingSpin, &ProfileResultElementView::Picture, &ProfileResultElementView::Rank,
                             &ProfileResultElementView::ContestName, &ProfileResultElementView::Btn,
                             &ProfileResultElementView::ContestTypeIcon> {};

  void Init() override;
  void ShowItem() override;

 private:
  void ShowRank();
};

class ProfileResultGridAdapter : public ElementGridAdapter<ProfileResultElementView> {};
