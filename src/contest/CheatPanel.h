#pragma once
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

class ContestViewModel;

// Where developers type the number of a contest, to have the lobby show only that one.
class CheatPanel : public Component {
 public:
  Ref<Button> ActiveContestCheatBtn, ActiveContestCheatApplyBtn;
  Ref<Object> ActiveContestCheatPanel;
  Ref<InputField> ActiveContestCheatInput;
  struct Fields : FieldList<&CheatPanel::ActiveContestCheatBtn, &CheatPanel::ActiveContestCheatApplyBtn,
                            &CheatPanel::ActiveContestCheatPanel, &CheatPanel::ActiveContestCheatInput> {};

  void ServeLobby(ContestViewModel& lobby);

 private:
  void Toggle() { ActiveContestCheatPanel->SetActive(!ActiveContestCheatPanel->ActiveSelf()); }
};
