#pragma once
#include "wardrobe/paint/Canvas.h"
#include "wardrobe/studio/Sitter.h"

// Where a challenge takes place, and who stands there.
struct Scene {
  std::string place;
  Look look;
  std::string words;  // all of its row: a picture is as old as this
};
Scene SceneOf(const Words& row);
std::map<int, Scene> ScenesOf(const Tables& tables, std::string_view kind);  // by the number of what takes place there

// A strip of a place, as wide as a card or wider; the card's left side, where its text stands, fades to white.
Canvas PaintStrip(const std::string& place, int width, int height, float cardWidth);

// Puts a figure into a picture: where the middle of her and her soles are, and how tall she is, in pixels.
void AddPerson(Canvas& canvas, const House& house, const Look& look, Vec2 soles, float tall);
void AddWhole(Canvas& canvas, const House& house, const Look& look, Vec2 soles, float tall);  // smaller below a hat that would be cut off
void AddHalf(Canvas& canvas, const House& house, const Look& look, Vec2 crown, float tall);  // by the top of her hat
void AddFace(Canvas& canvas, const House& house, const Look& look, Vec2 eyes, float tall);  // the same by the place of her eyes
