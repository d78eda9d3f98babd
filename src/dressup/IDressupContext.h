#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/Analytics.h"

class DressupViewModel;
class Texture;
namespace Tovani::KIV::DB {
class Career;
class Request;
}

// What she is dressed for. Contests, careers, requests and battles each have one of their own beside their other screens:
//   LoadView<DressupView>([career](auto&, auto& dressup) { dressup.Init(std::make_shared<CareerDressup>(career)); });
class IDressupContext {
 public:
  virtual ~IDressupContext() = default;

  virtual std::string Key() const = 0;               // "career_12": her outfit in progress is kept under that name
  virtual std::string FashionPath() const = 0;       // the place behind her
  virtual std::string ShortDescription() const = 0;
  virtual int OptionalZoomLevel() const = 0;         // from how near she is photographed
  virtual bool IsZoomLocked() const { return false; }
  virtual int OptionalRotateAngle() const { return 0; }      // by which she turns away at first
  virtual int TargetDealThemeId() const { return 0; }
  virtual EventParameters Parameters() const { return {}; }  // for the statistics
  virtual std::shared_ptr<Tovani::KIV::DB::Career> Career() const { return nullptr; }
  virtual std::shared_ptr<Tovani::KIV::DB::Request> Request() const { return nullptr; }

  // What she comes in, given the outfit in progress. Nothing: the default clothes.
  virtual std::vector<int> FirstOutfit(std::vector<int> kept) const { return kept; }
  virtual bool IsPhotographedInOwnClothes() const { return true; }  // what isn't the player's comes off first

  // How many requirements her look meets, now or later.
  using Counted = std::function<void(int met, int total)>;
  virtual void CountRequirements(DressupViewModel& dressup, Counted counted) = 0;

  virtual void OpenReview(DressupViewModel& dressup) = 0;  // of the look; it leads on to GotoContestSnapShot()
  virtual void Submit(DressupViewModel& dressup, const std::shared_ptr<Texture>& photo) = 0;
  virtual void OnOpened(DressupViewModel&) {}
  virtual void OnClosed(const std::vector<int>& /*outfit*/) {}  // not called when she never was dressed
};
