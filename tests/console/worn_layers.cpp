#include "console/WornLayersView.h"
#include "tests/avatar/Wardrobe.h"

// "Why did my skirt come off?"
TEST_F(Wardrobe, TellsWhichLayerADressNeeds) {
  Displaces(1, 1), Displaces(1, 2), Displaces(2, 2);
  const auto skirt = MakeCloth(21, Category::SkirtsId, 2), dress = MakeCloth(11, Category::DressesId, 1);
  const auto lips = MakeColor(61, Category::Lips, "lip_color", 0.5f);
  manager.ShowCharacter(true);
  WornLayersViewModel model;
  const auto look = [&] { model.Look(*Girl().EquipmentController); };

  manager.WearProduct({skirt, lips});
  look();
  EXPECT_EQ(model.Layers(), "2 ->  (21)\nlip_color ->  (61)");
  EXPECT_EQ(model.Changes(), "+  (21)\n+  (61)\n");
  manager.WearProduct(dress);
  look();
  look();
  EXPECT_EQ(model.Changes(), "+  (11)\n-  (21)\n     (11) needs layer 2\n") << "until the next change";
}
