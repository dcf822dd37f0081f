/*
 * Counts allocations through a hook of the sanitizer runtime, so that a test can assert that some
 * code allocates nothing.
 */
#pragma once
#include <cstddef>

// Counts what the program allocates, in sanitized builds only.
//   if (!CountAllocations()) GTEST_SKIP();
//   g_allocations = 0; … EXPECT_EQ(g_allocations, 0);
inline int g_allocations = 0;

// Weak, so that programs without the runtime still link; the address is null then and has to be
// checked before the call.
extern "C" __attribute__((weak)) int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*,
                                                                                                std::size_t),
                                                                               void (*onFree)(const volatile void*));
// False means that nothing is being counted.
inline bool CountAllocations() {
  return __sanitizer_install_malloc_and_free_hooks &&
         __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++g_allocations; },
                                                   [](const volatile void*) {}) != 0;
}
