#pragma once
#include "formats/kru/BlendNode.h"

namespace Tovani::Kru {

// Runs from one colour through a second to a third.
class GradientNode final : public BlendNodeOf<GradientNode, BlendNodeType::gradient> {
 public:
  explicit GradientNode(std::string name);
  GradientNode(const GradientNode& other) : BlendNodeOf(other) { SetCanceled(true); }

  Color Color1() const { return colorParams_.at("color1"); }
  Color Color2() const { return colorParams_.at("color2"); }
  Color Color3() const { return colorParams_.at("color3"); }
  float Color2Position() const { return floatParams_.at("color2Pos"); }
  bool IsLinear() const { return boolParams_.at("isLinear"); }
  void SetColor1(const Color& color) { SetColor("color1", color); }
  void SetColor2(const Color& color) { SetColor("color2", color); }
  void SetColor3(const Color& color) { SetColor("color3", color); }
  void SetColor2Position(float position) { SetFloat("color2Pos", position); }
  void SetIsLinear(bool linear) { SetBool("isLinear", linear); }

  using BlendNode::SetColor;
  bool SetColor(const std::string& parameter, const Color& value) override;  // "color" means all three

 private:
  void DeserializeBlendNodeSpecific(BinaryReader& reader) override;
  void SerializeBlendNodeSpecific(BinaryWriter& writer) const override;
};

}  // namespace Tovani::Kru
