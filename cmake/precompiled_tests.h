// The tests' own precompiled header.
#pragma once

#include "precompiled.h"

#include <gtest/gtest.h>

#include <fstream>
