#pragma once
#include "engine/data/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "ui/BaseView.h"

// Sends a picture of her to the server, again and again while the network is bad, until the player has had enough.
class AskForSubmitProfileIconViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Texture> Tex;
  void Init(std::shared_ptr<Texture> picture) { Tex = std::move(picture); }

  void OnYesBtnClicked();
  void OnNoBtnClicked();

  void OnViewShowing() override;

 private:
  void Take(bool isAccepted);
};

// Asks whether the picture that was just taken is to be the player's own.
class AskForSubmitProfileIconView : public UIView<AskForSubmitProfileIconViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<Button> YesBtn, NoBtn;
  Ref<RawImage> Image;
  struct Fields : ViewFields<&AskForSubmitProfileIconView::YesBtn, &AskForSubmitProfileIconView::NoBtn,
                             &AskForSubmitProfileIconView::Image> {};

  void FinishInit() override;
};
