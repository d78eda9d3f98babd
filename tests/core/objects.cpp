#include <gmock/gmock.h>

#include "core/extensions/MeshExtensions.h"
#include "core/extensions/MovementExtensions.h"
#include "core/extensions/RectTransformExtensions.h"
#include "core/extensions/TransformExtensions.h"
#include "core/extensions/VectorExtensions.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Screen.h"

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

TEST(ObjectExtensions, SortChildrenByWhatIsAskedFor) {
  Object rail("rail");
  for (const char* name : {"Shawl", "Hat", "Coat", "Bag"}) rail.AddChild(name);
  const auto names = [&] {
    std::string all;
    for (const auto& child : rail.Children()) all += child->Name() + " ";
    return all;
  };
  TransformExtensions::Sort(rail, [](const Object& piece) { return piece.Name().size(); });
  EXPECT_EQ(names(), "Hat Bag Coat Shawl ");
  TransformExtensions::SortAlphabetically(rail);
  EXPECT_EQ(names(), "Bag Coat Hat Shawl ");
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

TEST(ObjectExtensions, MeasureWhatIsShownAndFindItOnTheScreen) {
  Engine engine;
  Object& shelf = engine.Scene().AddChild("Shelf");
  const auto mesh = std::make_shared<Mesh>();
  mesh->SetVertices({{-1, -1, 0}, {1, 1, 2}});
  mesh->RecalculateBounds();
  for (const float x : {0.f, 10.f}) {
    Object& box = shelf.AddChild("Box");
    box.Add<MeshFilter>().SharedMesh = mesh;
    box.Add<MeshRenderer>();
    box.SetPosition({x, 0, 5});
  }
  EXPECT_EQ(SceneObjectExtensions::GetBounds(shelf), (Bounds{{-1, -1, 5}, {11, 1, 7}}));
  shelf.Child(1).SetActive(false);
  EXPECT_EQ(SceneObjectExtensions::GetBounds(shelf), (Bounds{{-1, -1, 5}, {1, 1, 7}}));
  EXPECT_EQ(SceneObjectExtensions::GetBounds(engine.Scene().AddChild("Empty")), Bounds());

  Camera& camera = engine.Scene().AddChild("Camera").Add<Camera>();
  camera.Size = 10;
  shelf.SetPosition({0, 5, 5});
  const Vec2 screen = Screen::Size();
  EXPECT_EQ(TransformExtensions::ScreenRect(shelf, camera, {100, 40}), (Rect{screen.x / 2 - 50, screen.y * 0.75f - 20, 100, 40}));
}

TEST(ObjectExtensions, MoveAndTurnAtASpeed) {
  Engine engine;
  Object& object = engine.Scene().AddChild("Object");
  MovementExtensions::MoveTowards_NoPhysics(object, {0, 0, 5}, 3);
  EXPECT_EQ(object.Position(), Vec3(0, 0, 3));
  MovementExtensions::MoveTowards_NoPhysics(object, {0, 0, 5}, 3);
  EXPECT_EQ(object.Position(), Vec3(0, 0, 5));
  engine.Step(0.5f);
  RotateExtensions::Rotate_DegreesPerSecond(object, {0, 90, 0}, 2);
  MovementExtensions::TeleportForward_NoPhysics(object, 4);
  EXPECT_NEAR((object.Position() - Vec3(2, 0, 5)).Length(), 0, 1e-5);
}

TEST(MeshExtensions, MoveVerticesAndTurnNormals) {
  Mesh mesh;
  mesh.SetVertices({{1, 0, 0}, {0, 2, 0}});
  mesh.SetNormals({{1, 0, 0}, {0, 1, 0}});
  MeshExtensions::Scale(mesh, {2, 3, 1});
  EXPECT_EQ(mesh.Bounds().high, Vec3(2, 6, 0));
  MeshExtensions::Deform(mesh, 0.5f);
  EXPECT_THAT(mesh.Vertices()[0].x, testing::AllOf(testing::Ge(2), testing::Le(2.5f)));
  EXPECT_EQ(mesh.Vertices()[0].y, 0);
  MeshExtensions::FlipNormals(mesh);
  EXPECT_EQ(mesh.Normals()[1], Vec3(0, -1, 0));
}
