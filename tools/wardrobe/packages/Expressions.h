#pragma once
#include "wardrobe/packages/FaceBones.h"
#include "wardrobe/packages/Package.h"

// An expression as a movement: the face takes it, and blinks once in a while.
Package ExpressionPackage(const FaceBones& face, const Words& row);
