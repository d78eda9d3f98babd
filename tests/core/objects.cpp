#include <gmock/gmock.h>

#include "core/extensions/RectTransformExtensions.h"
#include "core/extensions/TransformExtensions.h"
#include "core/extensions/VectorExtensions.h"
#include "engine/loop/Engine.h"

TEST(ObjectExtensions, FindTheFirstDescendantOfThatName) {
  Engine engine;
  Object root("Icon");
  Object& panel = root.AddChild("Panel");
  Object& deep = panel.AddChild("Icon");
  root.AddChild("Icon").SetActive(false);
  EXPECT_EQ(SceneObjectExtensions::FindChild(&root, "Icon"), &deep);
  EXPECT_EQ(SceneObjectExtensions::FindChild(&deep, "Icon"), nullptr);
  EXPECT_FALSE(SceneObjectExtensions::FindChild(nullptr, "Icon"));

  SceneObjectExtensions::SetLayerRecursively(&root, 7);
  EXPECT_EQ(root.Child(1).Layer(), 7);
  EXPECT_TRUE(SceneObjectExtensions::IsActive(&deep));
  EXPECT_FALSE(SceneObjectExtensions::IsActive(&root.Child(1)));
  EXPECT_FALSE(SceneObjectExtensions::IsActive(nullptr));
}

TEST(ObjectExtensions, PlaceOneAxisAtATime) {
  Object object("object");
  object.SetLocalPosition({1, 2, 3});
  TransformExtensions::SetLocalPositionX(object, 9);
  EXPECT_EQ(object.LocalPosition(), Vec3(9, 2, 3));
  const Vec3 path[] = {{0, 0, 0}, {10, 0, 0}, {10, 10, 0}};
  for (const auto& [fraction, place] : {std::pair{0.f, path[0]}, {0.5f, path[1]}, {1.f, path[2]}}) {
    TransformExtensions::PlaceOnPath(object, path, fraction);
    EXPECT_EQ(object.Position(), place);
  }
}

TEST(RectExtensions, KeepTheRectangleInItsPlace) {
  Engine engine;
  Object parent("parent"), &child = parent.AddChild("child");
  parent.UiRect().SetSize({200, 200});
  RectTransform& rect = child.UiRect();
  rect.SetSize({100, 50});
  const Vec2 before = rect.LocalPosition();
  RectTransformExtension::SetPivot(&rect, {0, 0});
  EXPECT_EQ(rect.LocalPosition(), before + Vec2(-50, -25));
  RectTransformExtension::SetAnchor(&rect, {0, 0}, {1, 1});
  EXPECT_EQ(rect.LocalPosition(), before + Vec2(-50, -25));
  RectTransformExtensions::Top(&rect, -30);
  RectTransformExtensions::Bottom(&rect, 10);
  EXPECT_EQ(rect.OffsetMax().y, -30);
  EXPECT_FLOAT_EQ(rect.Height(), 160);
  RectTransformExtension::SetPivot(nullptr, {0, 0});
}
