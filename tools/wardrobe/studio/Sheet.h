#pragma once
#include "wardrobe/House.h"
#include "wardrobe/studio/Studio.h"

// Draws products on her, one beside the other, for people to look at. She takes the poses in turn.
Picture ContactSheet(const House& house, const std::vector<int>& products, const std::vector<Pose>& poses, int columns = 10);

// Heels, as the game does it: the toes go down, and a third of that back. All of her then stands higher.
void StandOnHeels(const House& house, const Order& order, std::vector<Matrix4>& moves);
