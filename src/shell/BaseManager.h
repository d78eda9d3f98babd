#pragma once
#include "core/NotifyProperty.h"
#include "shell/SceneManager.h"

// The base of the scene managers whose properties screens bind to.
template <class Manager>
using BaseManager = SceneManager<Manager, NotifyPropertyBehaviour>;
