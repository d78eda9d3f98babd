#pragma once

class Toggle;

// After a tab has changed: what lies on the chosen one comes softly, and goes so from the one before.
void FadeMark(const Toggle& tab);
