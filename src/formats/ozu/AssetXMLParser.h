#pragma once
#include "formats/ozu/MaterialCustomizer.h"
#include "formats/ozu/XMLParser.h"

namespace Tovani::Ozu {

// Reads the definition file of a package: where the asset hangs on the avatar, and how it changes the avatar's materials.
class AssetXMLParser final : public XMLParser {
 public:
  std::string DisplayObject, Outline;  // what it covers, and how closely it lies around her
  std::string ParentNode;  // the bone that it hangs from
  std::string Layer;
  float HeelHeight = 0, ShoeHeight = 0;
  bool HasHeelHeight = false, HasShoeHeight = false;
  bool SmoothTangents = false;
  std::shared_ptr<Ozu::MaterialCustomizer> MaterialCustomizer = std::make_shared<Ozu::MaterialCustomizer>();
  std::vector<std::string> TextureMaterial;  // the materials that get another texture
  bool SkipRest = false;                     // a blend layer is the last thing that counts

 private:
  void StartElement(const std::string& elementName, const XmlAttributes& attrList) override;
  std::string_view TypeName() const override { return "AssetXMLParser"; }
  void ReadRoot(const XmlAttributes& attributes);
  void AddBlendLayer(const XmlAttributes& attributes);
  void AddTexture(const XmlAttributes& attributes);
  void AddColor(const XmlAttributes& attributes);
};

}  // namespace Tovani::Ozu
