#pragma once

#include <cstddef>

// How often this program has allocated memory so far.
std::size_t Allocations();
