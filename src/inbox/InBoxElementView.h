#pragma once
#include "inbox/InBoxObject.h"
#include "ui/lists/ElementListAdapter.h"

// One message among others, and what it opens.
class InBoxElementViewModel : public UICollectionViewModel {
 public:
  const std::shared_ptr<::InBoxObject> InBoxObject;

  explicit InBoxElementViewModel(std::shared_ptr<::InBoxObject> inBoxObject);
  // The player's whole inbox, the newest message first.
  static std::vector<std::shared_ptr<InBoxElementViewModel>> All();

  bool Highlight() const { return highlight_; }  // for a player who gets the first result
  bool IsRead() const { return InBoxObject->IsRead; }
  void OnBtnClicked();
  void OnDeleteClicked();

 private:
  void Open() const;
  bool Collect() const;  // false as long as the contest that it tells of is still to be fetched

  bool highlight_ = false;
};

class InBoxElementView : public UICollectionView<InBoxElementViewModel> {
 public:
  Ref<Object> NonReadBG, ReadBG, Indicator;
  Ref<Button> Btn, DelBtn;
  Ref<Image> Disc, Icon;
  Ref<::Text> Title, Description;
  struct Fields : ViewFields<&InBoxElementView::NonReadBG, &InBoxElementView::ReadBG, &InBoxElementView::Indicator, &InBoxElementView::Btn,
                             &InBoxElementView::DelBtn, &InBoxElementView::Disc, &InBoxElementView::Icon, &InBoxElementView::Title,
                             &InBoxElementView::Description> {};

  void ShowItem() override;

 private:
  void ShowHighlight(bool isOn);
};

class InboxElementAdapter : public ElementListAdapter<InBoxElementView> {};
