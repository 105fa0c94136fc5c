#pragma once

#include <cstddef>

// The number of memory allocations of this program so far.
std::size_t Allocations();
