#pragma once
#include <optional>

#include "engine/data/Picture.h"
#include "wardrobe/packages/Model.h"

// Draws finished models into pictures, on the processor and the same on every machine, with the light of the game.

struct Camera {
  Vec3 eye, target;
  float angle = 20;  // degrees, from the lower edge to the upper one
};
Camera WholeFigure();  // all of her, from her front and a little to her left

// Something to draw, where a pose has put it.
struct Shown {
  std::vector<Vec3> positions, normals;
  const Model* model = nullptr;
  const Picture* picture = nullptr;
  Color colour;          // multiplied with the picture; parts may exceed 1
  bool isSheer = false;  // blends over what is behind; others are cut out
  bool isWet = false;    // eyes and teeth: no shadow falls on them
};
Shown Posed(const Model& model, const Picture& picture, const std::vector<Matrix4>& moves);  // of the rig
Shown AtRest(const Model& model, const Picture& picture);

struct Backdrop {
  Color top{.988f, .973f, .957f}, bottom{.945f, .855f, .851f};
};
// Without a backdrop the picture is clear where nothing stands.
Picture Draw(const std::vector<Shown>& things, const Camera& camera, int width, int height,
             const std::optional<Backdrop>& backdrop = Backdrop());
