#pragma once
#include "shell/BuildInfo.h"
#include "shell/SceneManager.h"

// Holds the settings of this build. It comes before the resources manager and before the first service.
class BuildManager : public SceneManager<BuildManager> {
 public:
  // The settings outlive the scene: workers read paths and addresses while it is loaded anew. Set once at the start.
  static const ::BuildInfo& Info();
  static void SetInfo(::BuildInfo info);

  void OnCreated() override { BecomeInstance(); }
};
