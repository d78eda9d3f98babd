#include <gtest/gtest.h>
#include <set>

#include <filesystem>

#include "base/io/WholeFile.h"
#include "engine/files/Content.h"
#include "engine/loop/Engine.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"

// Every layout names only what there is: fields, components, styles, sprites, methods.
TEST(Layouts, HaveNoFaults) {
  Templates::Forget();
  for (const auto& file : std::filesystem::directory_iterator(ContentFile("layouts"))) {
    if (file.is_directory()) continue;
    const std::string name = file.path().stem();
    ASSERT_TRUE(Templates::Find(name)) << name;
    EXPECT_EQ(Templates::Faults(name), std::vector<std::string>()) << name;
  }
}

// The frames too, whether or not a screen uses them yet.
TEST(Layouts, FramesHaveNoFaults) {
  for (const auto& file : std::filesystem::directory_iterator(ContentFile("layouts/frames"))) {
    const std::string frame = file.path().stem();
    Templates::SetSource([&](std::string_view name) {
      if (name == "UIBlockView") return R"({ "frame": ")" + frame + "\" }";
      return ReadWholeFile(ContentFile("layouts") / std::string(name).append(".json")).value_or("");
    });
    EXPECT_EQ(Templates::Faults("UIBlockView"), std::vector<std::string>()) << frame;
  }
  Templates::SetSource(nullptr);
}

// A screen that doesn't register itself can't be opened.
TEST(Layouts, EveryViewIsRegistered) {
  const std::set<std::string> bases = {"BaseView.cpp", "LadderView.cpp", "LadderElementView.cpp", "UICollectionView.cpp"};
  const auto project = std::filesystem::canonical(ContentFile("theme.json")).parent_path().parent_path();
  for (const auto& file : std::filesystem::recursive_directory_iterator(project / "src")) {
    if (file.path().string().find("/src/engine/") != std::string::npos) continue;
    const std::string name = file.path().filename();
    if (!name.ends_with("View.cpp") || bases.contains(name)) continue;
    EXPECT_TRUE(LayoutType::Of(file.path().stem().string())) << name;
  }
}
