#pragma once
#include "engine/data/Picture.h"
#include "wardrobe/Worklist.h"

// A picture for the game's screens: "file" below the folder that all of them share, without its ending.
using Draws = std::function<Picture(const House& house)>;
Task PictureTask(const std::string& file, std::string recipe, Draws draw);
Task PictureElsewhere(const std::string& file, std::string recipe, Draws draw);  // "file" below the content root
Task Later(Task task);  // for what nobody sees in the first minutes

// What a picture of a product is made from; nothing for one that isn't there, whose own picture will say so.
std::string WordsOf(const Tables& tables, int product);
