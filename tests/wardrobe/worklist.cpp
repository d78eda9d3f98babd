#include <gtest/gtest.h>

#include "base/io/WholeFile.h"
#include "tests/TemporaryFolder.h"
#include "wardrobe/Worklist.h"

namespace {

// The game asks for it at each start. When it is another one, all that the player has stored goes, and comes anew.
TEST(Wardrobe, HasANewNameOnceAGarmentIsMadeAnew) {
  const TemporaryFolder folder;
  const auto nameWith = [&](const char* recipe) {
    const auto make = [](const House&, const std::filesystem::path& file) { WriteWholeFile(file, "coat"); };
    Make(Worklist{{"coat.ozu", recipe, make}}, false, "../content", folder);
    return ReadWholeFile(folder / "Avatar/Figure.txt").value();
  };
  const std::string first = nameWith("red");
  EXPECT_EQ(nameWith("red"), first);
  EXPECT_NE(nameWith("blue"), first);
}

}  // namespace
