#pragma once
#include "console/DebugView.h"
#include "tests/play/Person.h"
#include "ui/UIViewController.h"

// Somebody who works on the game, and goes through the commands of its workbench from the first to the last.
class Developer : public Person {
 public:
  static void PlayForDays(int days);  // as somebody would who comes back each day

  void Press(const std::string& name, const std::string& input = "");  // the next command, which has this name
  void Again() { button_->Click(), Rest(.2f); }
  std::string Label() const { return button_->Label->Value; }  // of the one that was pressed
  void Enter(const std::string& number);  // for which it has asked
  bool Reads(const std::string& words);   // in a line that came since

  template <class View>
  static Ref<View> Shown() { return UIViewController::Instance().GetView<View>(); }
  template <class View>
  bool Opens() { return WaitUntil([] { return bool(Shown<View>()); }); }

 private:
  int next_ = 0;
  std::size_t linesBefore_ = 0;
  Ref<Button> button_;
};
