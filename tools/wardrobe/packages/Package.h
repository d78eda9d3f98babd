#pragma once
#include "base/io/ZipWriter.h"
#include "engine/data/Picture.h"

struct Order;
struct Wearable;
class Rig;

// The archives that the game downloads. Their entries stand in a fixed order: shape or movement, pictures, and last how it is worn.
using Package = std::vector<DataToPack>;

DataToPack PictureEntry(std::string name, const Picture& picture);  // called "name" by all who use it
DataToPack WearingEntry(std::string_view sip);                      // "<sip/>"

std::string PackagePath(const Order& order);  // where the game looks for a product
Package WornPackage(const Rig& rig, const Wearable& wearable, const Order& order, std::string_view layer = "cloth");
