#pragma once

// Makes the engine's own widgets known to layouts. The second call does nothing.
void RegisterWidgets();
