#pragma once
#include "wardrobe/studio/Sitter.h"

constexpr int ThumbnailSize = 320;

// Looks at things from a direction, so that they fill that much of a square.
Camera Filling(const std::vector<Shown>& things, Vec3 toward, float share = .92f);

// What is worn: alone, as if an invisible woman wore it. What changes her: on her head, or the part that matters.
Picture ThumbnailOf(const House& house, const Order& order);
bool CanShow(const Order& order);
Picture InCalico(const House& house, const Order& order);  // the shape of what is worn, in unbleached cotton
Picture ThumbnailOfPose(const House& house, int pose);
Picture ThumbnailOfExpression(const House& house, int expression);

Picture PortraitOf(const House& house, const Look& look);  // her head in a circle
