/*
 * Stops the build if hash_ gives another value for "abc".
 */
#include "app/hash.h"

static_assert(hash_("abc") == 0xe71fa2190541574b);
