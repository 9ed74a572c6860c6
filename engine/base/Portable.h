#pragma once

namespace engine {

// Functions for whatever must come out the same on every machine, such as battles. Those of the C library differ in their
// last digit between processors and versions; these use only operations that are exactly defined. Angles are in radians.
double sine(double angle);
double cosine(double angle);
double arcTangent(double y, double x); // -pi to pi
double power(double base, double exponent); // of a base that is not negative

} // namespace engine
