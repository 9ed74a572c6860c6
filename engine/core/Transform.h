#pragma once

#include "engine/base/Matrix.h"
#include "engine/base/Vector.h"

namespace engine {

class Object;

class Transform {
public:
    Vector3 localPosition() const { return position_; }
    Quaternion localRotation() const { return rotation_; }
    Vector3 localScale() const { return scale_; }
    void setLocalPosition(Vector3 v);
    void setLocalRotation(Quaternion q);
    void setLocalScale(Vector3 v);

    Vector3 position() const { return world().place(); }
    Quaternion rotation() const;
    Vector3 scale() const; // in the world, measured along the object's own axes
    void setPosition(Vector3 v);
    void setRotation(Quaternion q);

    Vector3 right() const { return rotation() * Vector3::right(); }
    Vector3 up() const { return rotation() * Vector3::up(); }
    Vector3 forward() const { return rotation() * Vector3::forward(); }
    void turn(Vector3 axis, float degrees); // about a local axis
    void lookAt(Vector3 point);

    Vector3 toWorld(Vector3 point) const { return world().point(point); }
    Vector3 toLocal(Vector3 point) const { return world().inverse().point(point); }
    const Matrix& world() const;

    // A number that increases whenever the world transform changes. Compare it to keep cached values up to date.
    uint32_t version() const;

private:
    friend class Object;
    friend class World;
    friend struct Cloner;
    explicit Transform(Object& object) : object(object) {}
    void changed();

    Object& object;
    uint32_t version_ = 1;
    mutable bool stale = true;
    Vector3 position_;
    Quaternion rotation_;
    Vector3 scale_{1, 1, 1};
    mutable Matrix world_;
};

} // namespace engine
