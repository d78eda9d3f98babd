#pragma once
#include <functional>

class BaseViewModel;

// A screen that waits too long for the server asks again, five times by itself. Then the player decides.
void RetryOnTimeOut(BaseViewModel& screen, std::function<void()> retry, std::function<void()> cancel = nullptr);
