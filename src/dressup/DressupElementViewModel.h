#pragma once
#include "data/db/Product.h"
#include "ui/lists/UICollectionView.h"

// One product in a list. The player puts it on her, buys, borrows or bookmarks it, or makes a worn one as good as new.
class DressupElementViewModel : public UICollectionViewModel {
 public:
  using Action = std::function<void(DressupElementViewModel& tile)>;

  explicit DressupElementViewModel(std::shared_ptr<Tovani::KIV::DB::Product> product = nullptr, Action onWeared = nullptr)
      : Product(std::move(product)), OnWearBtnClicked(std::move(onWeared)) {}

  const std::shared_ptr<Tovani::KIV::DB::Product> Product;
  Action OnWearBtnClicked;             // she wears it now, or no longer
  Action OnBookmarkBtnClickedAction;
  bool CanWearProduct = true, CanHighlightProduct = true;  // neither in lists that only tell what somebody wore

  std::string Name() const { return Product ? Product->LocaleName() : ""; }
  std::string Thumbnail() const { return Product ? Product->Thumbnail() : ""; }
  bool IsWearing() const;
  bool IsRequestPresetProduct() const;  // the customer came in it
  bool IsOwned() const;                 // or the customer came in it
  bool IsRented() const { return Product && Product->IsRented(); }
  int ResetPrice() const;               // in gems

  void OnWearButtonClicked();           // takes it off when she wears it
  void OnBuyButtonClicked();            // to the preview, or to the deal that has it
  void OnUsedButtonClicked();           // pays for making it as good as new
  void OnBookmarkButtonClicked();
  void TryOn();                         // puts it on, if she doesn't wear it
  void OnProductWeared();

  // Of the product's files, in bytes.
  std::int64_t Progress() const { return progress_; }
  std::int64_t Total() const { return total_; }
  bool ShowProgressBar() const { return showProgressBar_; }

  bool ShowBubble() const { return showBubble_; }  // the hint to take it off
  void SetShowBubble(bool show) { showBubble_ = show, OnPropertyChanged<&DressupElementViewModel::ShowBubble>(); }

  bool ShowUnusedNotify = true;  // raised when the product has been made as good as new

 private:
  void SetProgress(std::int64_t progress, std::int64_t total);
  void SetShowProgressBar(bool show);
  std::function<void()> Weared();

  std::int64_t progress_ = 0, total_ = 0;
  bool showProgressBar_ = false, showBubble_ = false;
};
