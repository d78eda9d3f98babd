#pragma once
#include "wardrobe/Order.h"
#include "wardrobe/figure/HumanData.h"

// A row of the expressions table as shapes of the data.
struct Expression {
  HumanData::Mix shapes;
  HumanData::Mix blinking;  // the same with both eyes shut
  Vec3 tilt;                // of the head, in degrees
  bool showsTeeth = false;
};
Expression ExpressionOf(const Words& row);

HumanData::Mix StrongestShapes();  // all that any expression uses, as strong as it gets
std::vector<Vec3> MovesOf(const HumanData& data, const HumanData::Mix& shapes);  // of the data's points
