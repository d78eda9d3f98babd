#include "data/AppDataService.h"
#include "data/LocalizationService.h"
#include "shell/ServiceManager.h"
#include "support/StageView.h"
#include "support/stage/SimpleTestSuite.h"

static const StageAction action("What the databases hold", [](StageView& stage) {
  SimpleTestSuite::ReadDatabase(*Service<AppDataService>()->Connection);
  stage.Say("Each table of the catalogue stands in the log, with its first rows.");
});
