/*
 * Turns the bytes of a glTF file into a Model in two stages. ModelReader parses and checks the
 * file and gathers its content in a ModelFile, which refers to other entries by index or by name.
 * The Model constructor then creates textures, materials, meshes and clips from it and replaces
 * the indices by references. The lists in ModelFile keep the order of the file's own lists, except
 * for the parts, which follow the tree; partOfNode translates node numbers into part numbers. Bad
 * input ends in a FormatError.
 */
#include "engine/draw/Model.h"

#include <tiny_gltf.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <optional>

#include "engine/base/Format.h"
#include "engine/store/Content.h"

namespace engine {

// glTF has right-handed coordinates, the engine left-handed ones, so all positions and rotations are mirrored along x.
static Vector3 mirrored(Vector3 v) { return {-v.x, v.y, v.z}; }
// Mirroring along x turns rotations about y and z around and leaves those about x as they are. A
// quarter turn about y, (0, 0.707, 0, 0.707), becomes (0, -0.707, 0, 0.707).
static Quaternion mirrored(Quaternion q) { return {q.x, -q.y, -q.z, q.w}; }

// Throws an error if the file's JSON is nested so deeply that the glTF library, which reads it by recursion, would
// exhaust the stack.
static void checkNesting(std::string_view bytes) {
    constexpr int deepest = 64;
    // The file header takes 12 bytes and the header of the first chunk 8. The chunk's length is at
    // byte 12 and the JSON starts at byte 20. If the length is larger than the rest of the file,
    // substr() stops at the end.
    if (bytes.starts_with("glTF")) { // a binary file: the JSON follows two headers
        uint32_t size = 0;
        if (bytes.size() < 20) throw FormatError("it is no glTF file");
        std::memcpy(&size, bytes.data() + 12, sizeof(size));
        bytes = bytes.substr(20, size);
    }
    int depth = 0;
    bool inText = false;
    for (size_t i = 0; i < bytes.size(); i++) {
        char c = bytes[i];
        // Brackets inside strings do not nest, so strings are skipped. The character after a
        // backslash is skipped too, since an escaped quote does not end the string. For {"a":"[["}
        // the depth reaches 1, not 3.
        if (inText && c == '\\') i++;
        else if (c == '"') inText = !inText;
        else if (!inText && (c == '[' || c == '{') && ++depth > deepest) throw FormatError("it is nested too deeply");
        else if (!inText && (c == ']' || c == '}')) depth--;
    }
}

// The content of a model file as plain data, so that it can be read on another thread, where no assets can be created.
struct ModelFile {
    // `bytes` holds the image as it is stored in the model file, not decoded.
    struct Picture {
        std::string name, bytes;
        Texture::Sampling sampling;
        bool isSampled = false; // a material has set `sampling`
    };
    // `picture` is an index in ModelFile::pictures, -1 for none. Without a colour in the file, the
    // copied engine material keeps its own.
    struct Look {
        bool isGlass = false;
        std::optional<Color> color;
        int picture = -1;
    };
    // One mesh of the file. `parts` and `looks` grow together, one entry for each primitive.
    struct Shape {
        std::string name;
        std::vector<Mesh::Vertex> vertices;
        std::vector<uint32_t> triangles;
        std::vector<Mesh::Part> parts;
        std::vector<int> looks; // index in ModelFile::looks for each part; -1: the material "lit"
        std::vector<Mesh::Bone> bones;
        // Set as soon as one primitive has no normals; the normals of the whole mesh are then
        // computed.
        bool lacksNormals = false;
    };
    struct Movement {
        std::string name;
        // The shortest length a clip can have, so that even a clip without keys does not get the
        // length 0.
        float length = 0.01f;
        std::vector<Clip::Track> tracks;
    };
    std::vector<Picture> pictures;
    std::vector<Look> looks;
    std::vector<Shape> shapes;
    std::vector<Model::Part> parts; // without meshes and materials, which the Model adds
    std::vector<int> shapeOf;       // index in `shapes` for each part; -1: none
    std::vector<Movement> movements;
};

// Serves for one file: the constructor parses it into `file`, and read() fills `into` and moves it
// out, so read() can be called only once.
struct ModelReader {
    // Limits how many numbers are read from all accessors together. Many accessors can refer to the same bytes, so a
    // small file could otherwise fill the memory.
    static constexpr size_t MostNumbers = 16 << 20;
    // Bounds the recursion of readPart(). Roots have depth 0, so a branch can have 201 levels.
    static constexpr int DeepestPart = 200;

    ModelFile into;
    size_t numbersRead = 0;
    tinygltf::Model file;
    std::vector<int> partOfNode; // index in into.parts for each node of the file; -1: not read yet

    // The nesting has to be checked before the loader sees the bytes, since the loader's recursion
    // is what the check guards against.
    explicit ModelReader(const std::string& bytes) {
        checkNesting(bytes);
        tinygltf::TinyGLTF loader;
        // A glTF file can refer to other files for its buffers and images. These functions refuse to read any, since
        // the paths could lead anywhere on this machine.
        loader.SetFsCallbacks(
            {[](const std::string&, void*) { return false; }, [](const std::string& path, void*) { return path; },
             [](std::vector<unsigned char>*, std::string*, const std::string&, void*) { return false; },
             [](std::string*, const std::string&, const std::vector<unsigned char>&, void*) { return false; },
             nullptr});
        // Keeps the bytes of each image as they are instead of decoding them; read() passes them
        // on to the pictures.
        auto keepBytes = [](tinygltf::Image* image, int, std::string*, std::string*, int, int,
                            const unsigned char* data, int size, void*) {
            image->image.assign(data, data + size);
            return true;
        };
        loader.SetImageLoader(keepBytes, nullptr);
        std::string error, warning;
        auto size = static_cast<unsigned>(bytes.size());
        bool read = bytes.starts_with("glTF")
                        ? loader.LoadBinaryFromMemory(&file, &error, &warning,
                                                      reinterpret_cast<const unsigned char*>(bytes.data()), size)
                        : loader.LoadASCIIFromString(&file, &error, &warning, bytes.data(), size, "");
        if (!read) throw FormatError(error.empty() ? "it is no glTF file" : error);
    }

    // The order matters. Materials check their image against into.pictures, meshes their materials
    // against into.looks, and nodes their mesh against into.shapes. Skins and animations come last
    // because they look up the names of parts, which exist only after readParts().
    ModelFile read() {
        for (auto& image : file.images)
            into.pictures.push_back({image.name, std::string(image.image.begin(), image.image.end())});
        for (auto& material : file.materials) readMaterial(material);
        for (auto& mesh : file.meshes) readMesh(mesh);
        readParts();
        for (auto& skin : file.skins) readSkin(skin);
        for (auto& animation : file.animations) readClip(animation);
        return std::move(into);
    }

    // ---- Numbers ----

    template <class List>
    static auto& at(List& list, int index, const char* what) {
        // The library uses -1 for a reference that is absent, so a missing but required one, such
        // as the positions of a primitive, also ends here with an error.
        if (index < 0 || static_cast<size_t>(index) >= list.size())
            throw FormatError(format("it names {0} {1}, which is not there", what, index));
        return list[static_cast<size_t>(index)];
    }

    // Returns all values of an accessor as floats. Each value has the given number of parts, for example 3 for a
    // position.
    std::vector<float> numbers(int accessor, int parts) {
        const tinygltf::Accessor& from = at(file.accessors, accessor, "accessor");
        int width = tinygltf::GetComponentSizeInBytes(static_cast<uint32_t>(from.componentType));
        if (tinygltf::GetNumComponentsInType(static_cast<uint32_t>(from.type)) != parts || width <= 0)
            throw FormatError(format("accessor {0} has another type than its use", accessor));
        // An accessor without a buffer view has the index -1 and is refused by at().
        const tinygltf::BufferView& view = at(file.bufferViews, from.bufferView, "buffer view");
        const auto& data = at(file.buffers, view.buffer, "buffer").data;
        int stride = from.ByteStride(view);
        size_t start = view.byteOffset + from.byteOffset, each = static_cast<size_t>(width * parts);
        // ByteStride() returns -1 for a stride that does not fit the type. The division limits the
        // count before anything is multiplied by it, so a huge count cannot overflow the last sum.
        // With 36 bytes of data, start 0, stride 12 and 12 bytes for each value, a count of 3 ends
        // at 36 and fits; a count of 4 passes the division, as 3 <= 3, but would end at 48 and is
        // refused.
        if (stride <= 0 ||
            (from.count > 0 &&
             (start > data.size() || (from.count - 1) > (data.size() - start) / static_cast<size_t>(stride) ||
              start + (from.count - 1) * static_cast<size_t>(stride) + each > data.size())))
            throw FormatError(format("accessor {0} reaches beyond its buffer", accessor));
        // Counted before the list is reserved, so the limit takes effect before the memory is
        // used.
        numbersRead += from.count * static_cast<size_t>(parts);
        if (numbersRead > MostNumbers) throw FormatError("it is too large");
        std::vector<float> values;
        values.reserve(from.count * static_cast<size_t>(parts));
        for (size_t i = 0; i < from.count; i++)
            for (int part = 0; part < parts; part++)
                values.push_back(
                    number(&data[start + i * static_cast<size_t>(stride) + static_cast<size_t>(part * width)],
                           from.componentType, from.normalized));
        return values;
    }

    // Reads one number of the given component type. If `share` is set, integers are divided by the
    // largest value of their type, so the unsigned byte 255 becomes 1. The signed byte -128 would
    // become -1.008 and is raised to -1.
    static float number(const unsigned char* data, int type, bool share) {
        auto as = [&]<class T>(T value, float most) {
            // Copied, not read through a cast pointer, because the data may lie at any address,
            // aligned or not. The value passed in only tells the type.
            std::memcpy(&value, data, sizeof(T));
            return share ? std::max(static_cast<float>(value) / most, -1.0f) : static_cast<float>(value);
        };
        switch (type) {
            case TINYGLTF_COMPONENT_TYPE_BYTE: return as(int8_t(), 127);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return as(uint8_t(), 255);
            case TINYGLTF_COMPONENT_TYPE_SHORT: return as(int16_t(), 32767);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return as(uint16_t(), 65535);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT: return as(uint32_t(), 1);
            case TINYGLTF_COMPONENT_TYPE_FLOAT: {
                float value;
                std::memcpy(&value, data, sizeof(value));
                return value;
            }
            default: throw FormatError(format("it holds numbers of an unknown type {0}", type));
        }
    }

    static uint32_t whole(float value, uint32_t most) {
        // Written as a negated condition so that NaN, for which both comparisons are false, is
        // refused as well. A fraction is cut off: 2.7 gives 2.
        if (!(value >= 0 && value <= static_cast<float>(most))) throw FormatError(format("{0} is no index", value));
        return static_cast<uint32_t>(value);
    }

    // ---- Textures, materials and meshes ----

    void readMaterial(const tinygltf::Material& from) {
        auto& look = from.pbrMetallicRoughness;
        ModelFile::Look& to = into.looks.emplace_back();
        to.isGlass = from.alphaMode == "BLEND";
        auto& c = look.baseColorFactor;
        if (c.size() == 4)
            to.color = {static_cast<float>(c[0]), static_cast<float>(c[1]), static_cast<float>(c[2]),
                        static_cast<float>(c[3])};
        if (look.baseColorTexture.index < 0) return;
        auto& texture = at(file.textures, look.baseColorTexture.index, "texture");
        ModelFile::Picture& picture = at(into.pictures, texture.source, "image");
        to.picture = texture.source;
        picture.isSampled = true;
        // Without a sampler, glTF repeats the texture in both directions.
        picture.sampling = {.repeatX = true, .repeatY = true};
        if (texture.sampler < 0) return;
        auto& sampler = at(file.samplers, texture.sampler, "sampler");
        // A filter that the file leaves out is -1, which equals none of the constants here, so the
        // result is smooth sampling with mipmaps. Mirrored repetition is treated as plain
        // repetition.
        picture.sampling = {.smooth = sampler.magFilter != TINYGLTF_TEXTURE_FILTER_NEAREST,
                            .mipmaps = sampler.minFilter != TINYGLTF_TEXTURE_FILTER_NEAREST &&
                                       sampler.minFilter != TINYGLTF_TEXTURE_FILTER_LINEAR,
                            .repeatX = sampler.wrapS != TINYGLTF_TEXTURE_WRAP_CLAMP_TO_EDGE,
                            .repeatY = sampler.wrapT != TINYGLTF_TEXTURE_WRAP_CLAMP_TO_EDGE};
    }

    // Joins all primitives of a mesh in one list of vertices and one of triangles, and makes each
    // a part. If the first primitive has 4 vertices and 6 indices, the second one starts at vertex
    // 4 and index 6, and its corner 0 becomes 4.
    void readMesh(const tinygltf::Mesh& from) {
        ModelFile::Shape& shape = into.shapes.emplace_back();
        shape.name = from.name;
        std::vector<Mesh::Vertex>& vertices = shape.vertices;
        std::vector<uint32_t>& triangles = shape.triangles;
        for (auto& primitive : from.primitives) {
            auto attribute = [&](const char* name) {
                auto found = primitive.attributes.find(name);
                return found == primitive.attributes.end() ? -1 : found->second;
            };
            // The mode -1 stands for one that was not set, which in glTF means triangles.
            if (primitive.mode != TINYGLTF_MODE_TRIANGLES && primitive.mode != -1)
                throw FormatError("it draws something else than triangles");
            auto first = static_cast<uint32_t>(vertices.size());
            // Used only for the number of vertices. The positions are read again by fill() below,
            // so they count twice toward MostNumbers.
            auto places = numbers(attribute("POSITION"), 3);
            vertices.resize(first + places.size() / 3);
            // Passes each value of an attribute to `set` with its vertex. Returns false if the
            // primitive lacks the attribute; the vertices then keep the defaults of Mesh::Vertex.
            // An attribute with more or fewer values than there are positions is an error.
            auto fill = [&](const char* name, int count, auto&& set) {
                int accessor = attribute(name);
                if (accessor < 0) return false;
                auto values = numbers(accessor, count);
                if (values.size() / static_cast<size_t>(count) != places.size() / 3)
                    throw FormatError("its vertices have unequal parts");
                for (size_t i = 0; i * static_cast<size_t>(count) < values.size(); i++)
                    set(vertices[first + i], &values[i * static_cast<size_t>(count)]);
                return true;
            };
            fill("POSITION", 3, [](auto& v, float* n) { v.place = mirrored(Vector3{n[0], n[1], n[2]}); });
            if (!fill("NORMAL", 3, [](auto& v, float* n) { v.normal = mirrored(Vector3{n[0], n[1], n[2]}); }))
                shape.lacksNormals = true;
            // glTF counts v from the top of the picture, so it is turned over: 0.25 becomes 0.75.
            fill("TEXCOORD_0", 2, [](auto& v, float* n) { v.uv = {n[0], 1 - n[1]}; });
            if (int color = attribute("COLOR_0"); color >= 0) {
                // glTF allows colours with three or four numbers. With three, the alpha is 1.
                bool four = at(file.accessors, color, "accessor").type == TINYGLTF_TYPE_VEC4;
                fill("COLOR_0", four ? 4 : 3,
                     [&](auto& v, float* n) { v.color = {n[0], n[1], n[2], four ? n[3] : 1}; });
            }
            // The file may store joints as 16-bit numbers, but a vertex keeps them in bytes, so an
            // index above 255 is an error.
            fill("JOINTS_0", 4, [](auto& v, float* n) {
                for (size_t i = 0; i < 4; i++) v.bones[i] = static_cast<uint8_t>(whole(n[i], 255));
            });
            fill("WEIGHTS_0", 4, [](auto& v, float* n) { std::copy(n, n + 4, v.weights.begin()); });

            // The corners keep their order, since the change of handedness makes up for the
            // mirrored x. The triangle (0,0,0), (-1,0,0), (0,1,0) faces -z in glTF; it becomes
            // (0,0,0), (1,0,0), (0,1,0), which faces -z in the engine too.
            Mesh::Part part{static_cast<int>(triangles.size()), 0};
            // Indices pass through float, which holds whole numbers exactly up to 1 << 24. They
            // count from the primitive's first vertex, so `first` is added. Without indices, every
            // three vertices in a row form a triangle.
            if (primitive.indices >= 0)
                for (float corner : numbers(primitive.indices, 1)) triangles.push_back(first + whole(corner, 1 << 24));
            else
                for (uint32_t i = first; i < vertices.size(); i++) triangles.push_back(i);
            part.count = static_cast<int>(triangles.size()) - part.first;
            shape.parts.push_back(part);
            shape.looks.push_back(primitive.material);
            if (primitive.material >= 0) at(into.looks, primitive.material, "material");
        }
    }

    // ---- The tree ----

    void readParts() {
        partOfNode.assign(file.nodes.size(), -1);
        std::vector<bool> isChild(file.nodes.size());
        // Checks the child numbers of all nodes, so readPart() can use them as indices without a
        // check.
        for (auto& node : file.nodes)
            for (int child : node.children) at(file.nodes, child, "node"), isChild[static_cast<size_t>(child)] = true;
        for (size_t i = 0; i < file.nodes.size(); i++)
            if (!isChild[i]) readPart(static_cast<int>(i), -1, 0);
        if (std::find(partOfNode.begin(), partOfNode.end(), -1) != partOfNode.end())
            throw FormatError("its tree runs in a circle");
    }

    // Adds the node before its children, which gives the order that Model::Part::parent promises.
    // A node reached a second time already has its number; this also stops a circle that hangs
    // below a root.
    void readPart(int index, int parent, int depth) {
        if (depth > DeepestPart) throw FormatError("its tree is nested too deeply");
        int& own = partOfNode[static_cast<size_t>(index)];
        if (own >= 0) throw FormatError("a part of its tree has two parents");
        own = static_cast<int>(into.parts.size());
        const tinygltf::Node& node = file.nodes[static_cast<size_t>(index)];
        Model::Part part{.name = node.name.empty() ? "Part" + std::to_string(index) : node.name, .parent = parent};
        auto number = [](const std::vector<double>& list, size_t i) { return static_cast<float>(list[i]); };
        if (node.matrix.size() == 16)
            throw FormatError(format("\"{0}\" is placed by a matrix: export place, rotation and scale", node.name));
        if (auto& t = node.translation; t.size() == 3)
            part.place = mirrored(Vector3{number(t, 0), number(t, 1), number(t, 2)});
        if (auto& r = node.rotation; r.size() == 4)
            part.rotation = mirrored(Quaternion{number(r, 0), number(r, 1), number(r, 2), number(r, 3)});
        // A scale has no direction, so it is the same after mirroring.
        if (auto& s = node.scale; s.size() == 3) part.scale = {number(s, 0), number(s, 1), number(s, 2)};
        if (node.mesh >= 0) at(into.shapes, node.mesh, "mesh");
        // Added together with the part, even if it is -1, so that shapeOf and parts keep the same
        // length.
        into.shapeOf.push_back(node.mesh);
        into.parts.push_back(std::move(part));
        for (int child : node.children) readPart(child, own, depth + 1);
    }

    // Gives the bones of a skin to the meshes of all nodes that use it. A bone is tied to its part
    // by name, so it takes the name made by readPart(), which is never taken from an empty node
    // name.
    void readSkin(const tinygltf::Skin& skin) {
        std::vector<Mesh::Bone> bones;
        std::vector<float> inverses =
            skin.inverseBindMatrices >= 0 ? numbers(skin.inverseBindMatrices, 16) : std::vector<float>();
        if (!inverses.empty() && inverses.size() != skin.joints.size() * 16)
            throw FormatError("a skin has not one matrix for each joint");
        for (size_t i = 0; i < skin.joints.size(); i++) {
            Mesh::Bone& bone = bones.emplace_back();
            bone.name = into.parts[static_cast<size_t>(at(partOfNode, skin.joints[i], "node"))].name;
            // Without matrices in the file, toBone keeps its default.
            if (inverses.empty()) continue;
            std::copy_n(&inverses[i * 16], 16, bone.toBone.m);
            // Mirroring on both sides negates the first row and the first column. The element (0,
            // 0) lies in both, would be negated twice and is left out. With 3 among the indices,
            // the x of the translation is negated too.
            for (int other : {1, 2, 3}) { // converts the matrix to left-handed coordinates, like mirrored()
                bone.toBone.at(0, other) *= -1;
                bone.toBone.at(other, 0) *= -1;
            }
        }
        // Works only because read() passes the element of file.skins itself; a copy would give a
        // meaningless distance.
        auto index = static_cast<int>(&skin - file.skins.data());
        for (auto& node : file.nodes)
            if (node.skin == index && node.mesh >= 0) into.shapes[static_cast<size_t>(node.mesh)].bones = bones;
    }

    // ---- Clips ----

    void readClip(const tinygltf::Animation& animation) {
        ModelFile::Movement clip{animation.name.empty() ? "Clip" + std::to_string(into.movements.size())
                                                        : animation.name};
        for (auto& channel : animation.channels) {
            using What = Clip::What;
            auto& sampler = at(animation.samplers, channel.sampler, "sampler");
            Clip::Track track;
            int count = 3;
            if (channel.target_path == "translation") track.what = What::Place;
            else if (channel.target_path == "scale") track.what = What::Scale;
            else if (channel.target_path == "rotation") track.what = What::Rotation, count = 4;
            else continue;
            track.part = into.parts[static_cast<size_t>(at(partOfNode, channel.target_node, "node"))].name;
            auto times = numbers(sampler.input, 1), values = numbers(sampler.output, count);
            // Each key of a cubic track has three values: a tangent, the value itself and another tangent.
            size_t each = sampler.interpolation == "CUBICSPLINE" ? 3 : 1, own = each / 2;
            if (values.size() != times.size() * each * static_cast<size_t>(count))
                throw FormatError("a track has not one value for each time");
            for (size_t i = 0; i < times.size(); i++) {
                const float* n = &values[(i * each + own) * static_cast<size_t>(count)];
                std::array<float, 4> value{n[0], n[1], n[2], count == 4 ? n[3] : 0};
                // The same signs change here as in mirrored(), so that animated parts match the
                // resting ones.
                if (track.what == What::Place) value[0] *= -1;
                if (track.what == What::Rotation) value[1] *= -1, value[2] *= -1;
                if (sampler.interpolation == "STEP" && i > 0) { // the old value stays until just before this key
                    // The keys A at 0 and B at 1 become A at 0, A at 0.9999 and B at 1. If two
                    // keys are closer than 0.0001, max() keeps the added time from falling behind
                    // the one before it. The first key has no predecessor and adds nothing.
                    track.times.push_back(std::max(times[i] - 0.0001f, track.times.back()));
                    track.values.push_back(track.values.back());
                }
                track.times.push_back(times[i]);
                track.values.push_back(value);
            }
            // The tangents of the file are not kept; cubic tracks of places and scales are only
            // marked as smooth.
            track.smooth = each == 3 && track.what != What::Rotation;
            // Takes the last key as the latest one, as glTF demands rising times. The clip lasts
            // as long as its longest track.
            if (!times.empty()) clip.length = std::max(clip.length, times.back());
            clip.tracks.push_back(std::move(track));
        }
        into.movements.push_back(std::move(clip));
    }
};

Model::Model(std::string name, const std::string& bytes) : Model(std::move(name), ModelReader(bytes).read()) {}

// Creates the assets in the order in which they depend on each other: materials need the textures,
// and parts need the meshes and materials. The model owns them through unique pointers, so their
// addresses stay the same while the lists grow.
Model::Model(std::string name, ModelFile file) : Asset(std::move(name)), parts(std::move(file.parts)) {
    for (ModelFile::Picture& from : file.pictures) {
        Texture& picture =
            *textures.emplace_back(std::make_unique<Texture>(this->name() + "/" + from.name, std::move(from.bytes)));
        if (from.isSampled) picture.setSampling(from.sampling);
    }
    const auto shared = [](const char* name) {
        const auto found = loadAsset<Material>(name);
        if (!found) throw FormatError("the materials of the engine are missing");
        return found;
    };
    for (const ModelFile::Look& from : file.looks) {
        // Each look gets a copy, because setting its colour or texture on the engine's material
        // would change everything else that uses it.
        Material& material = *materials.emplace_back(shared(from.isGlass ? "glass" : "lit")->copy());
        if (from.color) material.setColor(*from.color);
        if (from.picture >= 0) material.setMainTexture(textures[static_cast<size_t>(from.picture)].get());
    }
    for (ModelFile::Shape& from : file.shapes) {
        Mesh& mesh = *meshes.emplace_back(std::make_unique<Mesh>(this->name() + "/" + from.name));
        mesh.set(std::move(from.vertices), std::move(from.triangles), std::move(from.parts));
        if (from.lacksNormals) mesh.smooth();
        if (!from.bones.empty()) mesh.setBones(std::move(from.bones));
    }
    for (size_t i = 0; i < parts.size(); i++) {
        if (file.shapeOf[i] < 0) continue;
        const auto shape = static_cast<size_t>(file.shapeOf[i]);
        parts[i].mesh = meshes[shape].get();
        // One material for each part of the mesh, in the same order, as MeshDrawing pairs them by
        // index. Nodes with the same mesh share the mesh and the materials.
        for (int look : file.shapes[shape].looks)
            parts[i].materials.push_back(look >= 0 ? materials[static_cast<size_t>(look)].get() : shared("lit").get());
    }
    for (ModelFile::Movement& from : file.movements) {
        Clip& clip = *clips.emplace_back(std::make_unique<Clip>(std::move(from.name)));
        clip.length = from.length;
        clip.tracks = std::move(from.tracks);
    }
}

// Reading happens in the outer function, the creation of assets in the function it returns. That
// one moves the content out of the shared ModelFile, so it can serve only once.
static const AssetKind models("model", "models", {".glb", ".gltf"}, [](const std::string& bytes) -> AssetKind::Finish {
    return [file = std::make_shared<ModelFile>(ModelReader(bytes).read())](std::string name) {
        return std::make_unique<Model>(std::move(name), std::move(*file));
    };
});

} // namespace engine
