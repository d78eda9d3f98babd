#pragma once
#include <functional>
#include <vector>

#include "engine/data/Math.h"

// Outlines to fill and lines to follow, as places one after the other.
using Shape = std::vector<Vec2>;

Shape Curve(const Shape& through, bool isClosed = false, int steps = 16);
Shape Ellipse(Vec2 middle, Vec2 radii, float turn = 0);
Shape Circle(float radius, int sides = 20);  // around (0, 0)
Shape Star(Vec2 middle, float radius, float turn = 0, int points = 5);
Shape Heart(Vec2 middle, float size);
Shape Box(Vec2 corner, Vec2 size);
Shape RoundedBox(Vec2 middle, Vec2 size, float radius, float narrower = 0);  // at the top, by so much on each side
Shape Arch(Vec2 corner, Vec2 size);  // a box with a round top

Shape Moved(Shape shape, Vec2 by);
Shape Joined(Shape first, const Shape& second, bool isTurned = false);  // the second may run backward

// A line as thick as `half` says on both sides, at its start (0) to its end (1).
Shape Stroke(const Shape& line, const std::function<float(float)>& half);
Shape Stroke(const Shape& line, float half);
