#pragma once

// Builds the game's scene: the managers in the order in which they need each other, and the canvases of the layers.
void BuildMainScene();
