#pragma once
#include "engine/data/Picture.h"
#include "wardrobe/Worklist.h"

// A picture for the game's screens: "file" below the folder that all of them share, without its ending.
Task PictureTask(const std::string& file, std::string recipe, std::function<Picture(const House& house)> draw);
