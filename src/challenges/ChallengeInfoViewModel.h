#pragma once
#include "ui/BaseView.h"

class IDressupContext;
namespace Tovani::KIV::DB { class DealTheme; }

// What the panels that introduce a challenge have in common: the way to the screen where she is dressed for it.
class ChallengeInfoViewModel : public BaseViewModel {
 public:
  virtual std::shared_ptr<Tovani::KIV::DB::DealTheme> Deal() const;  // clothes for it that are on offer; or none

  void FetchPlace() const;  // where she will be dressed, so that it is there when the player comes
  void OnStyleLookClicked();
  void OnDealButtonClicked();

 protected:
  virtual bool Enter() = 0;  // false when the player can't pay for it
  virtual std::shared_ptr<IDressupContext> Context() const = 0;
  virtual std::function<void()> WayBack() const { return {}; }  // opens the panel again, for who has looked at the deals

 private:
  void OpenDressup();

  bool isLeaving_ = false;
};
