// The network library with all that it needs is a third of what the program would load before its first
// picture. These functions stand in its place and bring it with the first request.

#include <curl/curl.h>
#include <dlfcn.h>

#include <cstdarg>
#include <cstdio>
#include <cstdlib>

#undef curl_easy_getinfo
#undef curl_easy_setopt

static void* Find(const char* name) {
  static void* library = dlopen("libcurl.so.4", RTLD_NOW);
  void* found = library ? dlsym(library, name) : nullptr;
  if (found) return found;
  std::fprintf(stderr, "the network library is missing or damaged: %s\n", name);
  std::abort();  // as the system does when any other library is
}

#define FORWARD(result, name, parameters, arguments)                    \
  result name parameters {                                              \
    static auto* real = reinterpret_cast<decltype(&name)>(Find(#name)); \
    return real arguments;                                              \
  }

extern "C" {
FORWARD(CURLcode, curl_global_init, (long flags), (flags))
FORWARD(CURL*, curl_easy_init, (), ())
FORWARD(CURLcode, curl_easy_perform, (CURL * curl), (curl))
FORWARD(void, curl_easy_cleanup, (CURL * curl), (curl))
FORWARD(const char*, curl_easy_strerror, (CURLcode code), (code))
FORWARD(curl_slist*, curl_slist_append, (curl_slist * list, const char* text), (list, text))
FORWARD(void, curl_slist_free_all, (curl_slist * list), (list))
FORWARD(CURLM*, curl_multi_init, (), ())
FORWARD(CURLMcode, curl_multi_cleanup, (CURLM * multi), (multi))
FORWARD(CURLMcode, curl_multi_add_handle, (CURLM * multi, CURL* curl), (multi, curl))
FORWARD(CURLMcode, curl_multi_remove_handle, (CURLM * multi, CURL* curl), (multi, curl))
FORWARD(CURLMcode, curl_multi_perform, (CURLM * multi, int* running), (multi, running))
FORWARD(CURLMsg*, curl_multi_info_read, (CURLM * multi, int* left), (multi, left))
FORWARD(CURLMcode, curl_multi_poll,
        (CURLM * multi, curl_waitfd* others, unsigned count, int milliseconds, int* ready),
        (multi, others, count, milliseconds, ready))

// Each takes one more argument, which is a pointer or as long as one.
static_assert(sizeof(void*) == sizeof(curl_off_t) && sizeof(void*) == sizeof(long));

CURLcode curl_easy_setopt(CURL* curl, CURLoption option, ...) {
  static auto* real = reinterpret_cast<decltype(&curl_easy_setopt)>(Find("curl_easy_setopt"));
  va_list rest;
  va_start(rest, option);
  void* value = va_arg(rest, void*);
  va_end(rest);
  return real(curl, option, value);
}
CURLcode curl_easy_getinfo(CURL* curl, CURLINFO info, ...) {
  static auto* real = reinterpret_cast<decltype(&curl_easy_getinfo)>(Find("curl_easy_getinfo"));
  va_list rest;
  va_start(rest, info);
  void* value = va_arg(rest, void*);
  va_end(rest);
  return real(curl, info, value);
}
}
