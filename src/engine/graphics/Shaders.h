#pragma once
#include <string_view>

// Compiles and links one program. Throws std::runtime_error with the driver's own words.
unsigned BuildProgram(std::string_view vertexShader, std::string_view fragmentShader);

// Draws the whole interface: boxes and shadows where SHAPES is defined, pictures and letters where TEXTURES is.
extern const std::string_view InterfaceVertexShader, InterfaceFragmentShader;

// Draws the surface of one kind, told by what is defined: OPAQUE, CUTOUT, BLENDED, EYE or LIGHTMAPPED. With ALPHA there is a
// second picture for it, with SMOOTH the driver takes several samples for each pixel. RELIEF and LIT are defined for both parts: then
// a picture says how the surface leans, and the scene has lights of its own.
extern const std::string_view SurfaceVertexShader, SurfaceFragmentShader;
