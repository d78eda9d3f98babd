#pragma once
#include <functional>
#include <string>

#include "core/NotifyProperty.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"

// A button that stays chosen until it is tapped again. Any of its parts may be missing.
class SelectButton : public NotifyPropertyBehaviour {
 public:
  int Index = 0;
  Ref<::Text> Text;
  Ref<::RawImage> RawImage;
  Ref<Image> Background;
  Ref<Button> Btn;
  Color BackgroundSelectedColor, BackgroundUnselectedColor;
  bool IsSelected = false;
  struct Fields : FieldList<&SelectButton::Index, &SelectButton::Text, &SelectButton::RawImage, &SelectButton::Background,
                            &SelectButton::Btn, &SelectButton::BackgroundSelectedColor,
                            &SelectButton::BackgroundUnselectedColor, &SelectButton::IsSelected> {};

  // Once. The action hears of the choice after it has changed.
  void Init(int index, const std::string& text, const std::string& imagePath, std::function<void(SelectButton&)> onClicked);
  void Set(bool select) { IsSelected = select; }  // tells nobody; shows with the next frame

  void Furnish();
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  void ShowSelection();

  bool isInited_ = false, shownAsSelected_ = false;
};
