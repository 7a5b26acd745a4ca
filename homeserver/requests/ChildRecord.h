#pragma once

#include "homeserver/Json.h"

namespace homeserver {

struct Child;
struct Visit;

/// A child with all progress, as the app reads it wherever children are named.
Json DescribeChild(const Visit& visit, const Child& child);

/// All children of the parent who asks, the newest first.
Json DescribeChildren(const Visit& visit);

}  // namespace homeserver
