#pragma once
#include "shell/SceneManager.h"
#include "ui/NotifyProperty.h"

// The base of the scene managers whose properties screens bind to.
template <class Manager>
using BaseManager = SceneManager<Manager, NotifyPropertyBehaviour>;
