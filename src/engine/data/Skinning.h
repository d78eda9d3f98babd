#pragma once
#include <span>

#include "engine/data/Mesh.h"

// The mesh in another pose. Each bone moves its vertices by a matrix: from the mesh's space into the bone's by its bind
// pose, and back by where the bone is now. A bone without a matrix leaves its vertices where they are.
std::shared_ptr<Mesh> Posed(const Mesh& mesh, std::span<const Matrix4> moves);
