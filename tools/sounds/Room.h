#pragma once
#include <vector>

// What two ears hear.
struct Sound {
  std::vector<float> left, right;
};

// A sound in a small room with curtains. The end rings on in the beginning, as music needs it that loops.
Sound InRoom(const std::vector<float>& samples);
