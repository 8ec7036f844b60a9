// What is read once for all tests.
#include <gtest/gtest.h>
#include "kit.h"
