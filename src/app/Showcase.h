#pragma once
class Painter;

// Three screens as they are meant to look, drawn without any widget: to judge colours, fonts and spacing by eye.
void DrawContests(Painter& painter);
void DrawDressing(Painter& painter);
void DrawPopup(Painter& painter);
