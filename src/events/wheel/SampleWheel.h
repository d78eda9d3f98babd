#pragma once

void PutSampleWheel();  // a free parasol with eight panels, and a spin for it, for the gallery
