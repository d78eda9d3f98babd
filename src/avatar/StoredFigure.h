#pragma once
#include <functional>
#include <string>
#include <vector>

// Body, clothes and poses are made for one another, and pictures show them. When the content server has others than those of which some
// are stored here, all of these go, so that they come anew together and nobody sees her half changed, or a glove on the rail that is
// another one on her hand. They stay until the first ones have come anew, without which she couldn't be seen. Calls back when what is left
// fits, and when the server doesn't say.
void KeepOnlyFittingPackages(std::vector<std::string> first, std::function<void()> then);
