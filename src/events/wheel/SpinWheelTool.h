#pragma once

// For those who balance the prizes.
struct SpinWheelTool {
  // So many draws of a wheel, one after the other, in Generated/SpinWheel below the player's files.
  static void GenerateSimulatedSpinJson(int tierId, int times);
};
