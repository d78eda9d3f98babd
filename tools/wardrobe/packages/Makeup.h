#pragma once
#include "engine/data/Picture.h"

struct Order;

// What a product paints on her: on the whole picture of her face, or of the limb that a tattoo is for. Elsewhere it is clear.
bool IsPaint(const Order& order);
Picture PaintedBy(const Order& order);

bool IsTattoo(const Order& order);  // and so isn't for her face

bool AreLashes(const Order& order);
Picture LashesOf(const Order& order);  // see LashesPicture
