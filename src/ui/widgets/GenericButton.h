#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "base/Methods.h"
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"

class Button;

// A button of a repeated kind, filled with as many pictures and texts as it has room for. It tells who was pressed.
template <class Picture, class Content>
class GenericButton : public Component {
 public:
  std::string id;
  std::vector<Ref<Picture>> images;
  std::vector<Ref<Text>> tmpTexts;
  std::function<void(const std::string& id)> onPress;

  void Set(std::function<void(const std::string& id)> whenPressed, std::span<const std::shared_ptr<Content>> pictures,
           std::span<const std::string> texts) {
    for (std::size_t i = 0; i < std::min(images.size(), pictures.size()); ++i) Show(*images[i], pictures[i]);
    for (std::size_t i = 0; i < std::min(tmpTexts.size(), texts.size()); ++i) tmpTexts[i]->SetText(texts[i]);
    onPress = std::move(whenPressed);
    Owner().SetActive(true);
  }
  void SetTextsColor(const Color& color) {
    for (const auto& text : tmpTexts) text->Color = color;
  }
  void OnPressButton() {
    if (onPress) onPress(id);
  }

 private:
  static void Show(Image& image, const std::shared_ptr<Sprite>& sprite) { image.SetSprite(sprite); }
  static void Show(RawImage& image, const std::shared_ptr<Texture>& texture) { image.SetTexture(texture); }
};

class GenericButtonWithImageTexts : public GenericButton<Image, Sprite> {
 public:
  Ref<Button> button;
  struct Fields : FieldList<&GenericButtonWithImageTexts::id, &GenericButtonWithImageTexts::images,
                            &GenericButtonWithImageTexts::tmpTexts, &GenericButtonWithImageTexts::button> {};
  struct Methods : MethodList<&GenericButtonWithImageTexts::OnPressButton> {};
};

class GenericButtonWithRawImageTexts : public GenericButton<RawImage, Texture> {
 public:
  struct Fields : FieldList<&GenericButtonWithRawImageTexts::id, &GenericButtonWithRawImageTexts::images,
                            &GenericButtonWithRawImageTexts::tmpTexts> {};
  struct Methods : MethodList<&GenericButtonWithRawImageTexts::OnPressButton> {};
};
