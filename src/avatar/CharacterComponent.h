#pragma once
#include <map>

#include "avatar/components/OzuRootComponent.h"

// Puts a figure together: a body, a head on it, and what she wears; paints and reshapes both, and lifts her on her heels.
// It owns none of them.
class CharacterComponent : public Component {
 public:
  using CosmeticPart = Tovani::Ozu::CosmeticPart;
  using MaterialCustomizer = Tovani::Ozu::MaterialCustomizer;
  using OzuRootComponent = Tovani::Ozu::OzuRootComponent;

  std::vector<Ref<OzuRootComponent>> Assets;  // worn, in the order in which they came
  std::vector<std::shared_ptr<MaterialCustomizer>> MaterialCustomizers;

  const Ref<OzuRootComponent>& Body() const { return body_; }
  const Ref<OzuRootComponent>& Head() const { return head_; }
  void SetBody(Ref<OzuRootComponent> body);
  void SetHead(Ref<OzuRootComponent> head);  // after the body

  void StoreLocalTransform();  // how the bones of her head stand, the first time only
  void ResetLocalTransform();  // so they stand again

  void Apply(const Ref<OzuRootComponent>& asset, int renderQueue = 0);  // a higher one is worn over the others
  void Unapply(const Ref<OzuRootComponent>& asset);
  void HideCoveredSkin();  // after a change of clothes: what lies below others, her skin first of all

  void SetShoesParameters(float heelheight, float shoeheight);  // replaces what she stood on before
  float WidthOfHem() const;                                      // of what hangs down to her feet; 0 for nothing
  float Height() const;                                          // of what she wears, up to a hat, as she stands straight

  void ApplyFaceShape(const MapIgnoringCase<float>& properties);  // in place of the one before

  // Shown by the next RefreshMaterial().
  void ApplyMaterialCustomizer(const std::shared_ptr<MaterialCustomizer>& materialCustomizer);
  void UnapplyMaterialCustomizer(const std::shared_ptr<MaterialCustomizer>& materialCustomizer);
  void RefreshMaterial(CosmeticPart part, bool compressed, ShaderBinaryBlend::Quality RTQuality,
                       ShaderBinaryBlend::Colorbits RTColorType, TextureFormat tempformat);  // every part whose bit is set
  void ClearTattooTemporaries();  // until then she is without make-up, which takes no memory either

 private:
  struct Toe {
    Ref<Object> bone;
    Vec3 place;
  };

  struct Pose {
    Ref<Object> bone;
    Vec3 place;
    Quaternion turn;
  };

  Ref<OzuRootComponent> body_, head_;
  std::vector<Pose> headPose_;
  Toe leftToe_, rightToe_;
  Vec3 bodyPlace_;
  std::multimap<int, Ref<OzuRootComponent>, std::greater<>> outwards_;  // what she wears, the outermost first
  bool isHiddenSkinOld_ = false;
};
