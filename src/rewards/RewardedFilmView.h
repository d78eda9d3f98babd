#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "platform/RewardedFilms.h"
#include "ui/BaseView.h"

namespace Tovani::KIV::DB { class Product; }

// The House shows a few of its pieces, one after the other. Only who watches them all has earned the reward.
class RewardedFilmViewModel : public BaseViewModel {
 public:
  static constexpr int SecondsOfEach = 3;
  static constexpr int Pieces = 3;

  std::shared_ptr<Tovani::KIV::DB::Product> Piece() const;  // that is shown now, or none
  int SecondsLeft() const { return secondsLeft_; }

  void Init(const RewardedFilms::Showing& showing);
  void OnViewUpdate() override;
  void Close() override;

 private:
  RewardedFilms::Showing showing_;
  std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> pieces_;
  int secondsLeft_ = Pieces * SecondsOfEach;
};

class RewardedFilmView : public UIView<RewardedFilmViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::ScreenVFX;

  Ref<Image> Picture;
  Ref<::Text> Name, Brand, TimeLeft;
  Ref<Button> CloseBtn;
  struct Fields : ViewFields<&RewardedFilmView::Picture, &RewardedFilmView::Name, &RewardedFilmView::Brand, &RewardedFilmView::TimeLeft,
                             &RewardedFilmView::CloseBtn> {};

  void FinishInit() override;

 private:
  void ShowPiece(const std::shared_ptr<Tovani::KIV::DB::Product>& piece);
};
