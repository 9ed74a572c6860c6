#pragma once

namespace engine {

// Mathematical functions that return the same on every machine, for battles and whatever else must be repeatable. The
// results of the C library differ in their last digits between processors and versions, so these functions use only
// exactly defined operations. Angles are in radians.
double sine(double angle);
double cosine(double angle);
double arcTangent(double y, double x); // returns -pi to pi
double power(double base, double exponent); // the base must not be negative

} // namespace engine
