#pragma once
#include <functional>
#include <memory>

struct CareerInfo;
struct ContestEntityInfo;

// Where a look in the profile leads to. The features that have these screens put them in when the program starts, each
// beside its own:
//   static const bool isThere = (ProfileScreens::CareerLook = [](const auto& career) { ... }, true);
struct ProfileScreens {
  inline static std::function<void(const std::shared_ptr<ContestEntityInfo>&)> ContestLook;
  inline static std::function<void(const std::shared_ptr<CareerInfo>&)> CareerLook;
};
