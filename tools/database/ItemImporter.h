#pragma once
#include "TableImporter.h"
#include "data/db/AppLibrary3dLayerList.h"
#include "data/db/AppLibrary3dTemplateLayer.h"
#include "data/db/AppLibrary3dTextureLayer.h"
#include "data/db/Item.h"

// The layers that shapes and textures lie on, as three tables give them. None of them is stored.
struct ItemLayers {
  std::map<int, std::vector<int>> OfTexture, OfTemplate;
  std::map<int, int> RenderQueues;  // by layer
};

// What can be worn: a shape with its texture, or a setting of the face.
class ItemImporter : public TableImporter<Tovani::KIV::DB::Item> {
 public:
  ItemImporter(const std::string& csvFilename, ItemLayers layers);
  void Import() override;

 protected:
  void Complete(Tovani::KIV::DB::Item& item) override;

 private:
  void Validate(const Tovani::KIV::DB::Item& item) const;
  void SetItemLayers(Tovani::KIV::DB::Item& item);

  const ItemLayers layers_;
  std::vector<int> withoutQueue_;  // categories
};
