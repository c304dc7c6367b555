// The build includes this in every test: failures print texts, not where these are in memory.
#pragma once
#include <doctest/doctest.h>

template <>
struct doctest::StringMaker<const char*> {
    static String convert(const char* text) { return text ? text : "none"; }
};
