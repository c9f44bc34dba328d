#pragma once

#include <cstdlib>
#include <new>
#ifdef __linux__
#include <sys/mman.h>
#endif

// Memory for the pixels of a whole screen, in the machine's large pages where it has them: getting a thousand
// ordinary ones takes longer than drawing the first picture.
template <typename T>
struct LargePages {
  using value_type = T;

  T* allocate(size_t count) {
    constexpr size_t kPage = 2 << 20;
    size_t bytes = (count * sizeof(T) + kPage - 1) / kPage * kPage;
    void* memory = std::aligned_alloc(kPage, bytes);
    if (!memory) throw std::bad_alloc();
#ifdef MADV_HUGEPAGE
    madvise(memory, bytes, MADV_HUGEPAGE);
#endif
    return static_cast<T*>(memory);
  }
  void deallocate(T* memory, size_t) { std::free(memory); }
  bool operator==(const LargePages&) const = default;
};
