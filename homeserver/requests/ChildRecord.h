#pragma once

#include "homeserver/Json.h"

namespace homeserver {

struct Child;
struct Visit;

/// A child with all progress, as the app reads it wherever children are named.
Json DescribeChild(const Visit& visit, const Child& child);

/// All children of the parent who asks, the newest first. A teacher's pupils are in their classes.
Json DescribeChildren(const Visit& visit);

/// A teacher's groups, each with its classes and their pupils.
Json DescribeGroups(const Visit& visit);

}  // namespace homeserver
