#include "tools/figures/GltfFile.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/motion/Clip.h"

using namespace engine;

namespace {

// glTF has right-handed coordinates, the engine left-handed ones: x changes its sign.
Vector3 mirrored(Vector3 v) { return {-v.x, v.y, v.z}; }

struct File {
    std::string data;
    std::vector<std::string> views, accessors;
    std::map<std::string, int> known; // index of the accessor with this data: equal tracks of clips are stored once

    template <class T>
    int add(const std::vector<T>& values, const char* type, int component, int parts, const std::string& more = {},
            int target = 0) {
        size_t bytes = values.size() * sizeof(T);
        const std::string key = format("{0} {1} {2} {3} ", type, component, more, target) +
                                std::string(reinterpret_cast<const char*>(values.data()), bytes);
        const auto [same, isNew] = known.try_emplace(key, static_cast<int>(accessors.size()));
        if (!isNew) return same->second;
        while (data.size() % 4) data += '\0';
        views.push_back(format("{{\"buffer\":0,\"byteOffset\":{0},\"byteLength\":{1}{2}}}", data.size(), bytes,
                               target ? ",\"target\":" + std::to_string(target) : ""));
        data.append(reinterpret_cast<const char*>(values.data()), bytes);
        accessors.push_back(format("{{\"bufferView\":{0},\"componentType\":{1},\"count\":{2},\"type\":\"{3}\"{4}}}",
                                   views.size() - 1, component, values.size() / static_cast<size_t>(parts), type,
                                   more));
        return static_cast<int>(accessors.size()) - 1;
    }
};

std::string list(const std::vector<std::string>& parts) { return "[" + joined(parts, ",") + "]"; }
std::string numbers(std::initializer_list<float> values) {
    std::vector<std::string> parts;
    for (float value : values) parts.push_back(textOf(value));
    return list(parts);
}

std::string clipJson(File& file, const Sculptor& figure, const Clip& clip, float scale) {
    std::vector<std::string> channels, samplers;
    const int frames = std::max(1, static_cast<int>(std::lround(clip.length * 30)));
    std::vector<float> times;
    for (int i = 0; i <= frames; i++) times.push_back(clip.length * static_cast<float>(i) / static_cast<float>(frames));
    const std::string range = format(",\"min\":[0],\"max\":[{0}]", textOf(clip.length));
    const std::vector<float> ends{0, clip.length};
    for (const Clip::Track& track : clip.tracks) {
        auto bone =
            std::find_if(figure.bones.begin(), figure.bones.end(), [&](auto& b) { return b.name == track.part; });
        if (bone == figure.bones.end()) continue; // this figure has no such part, for example no cape
        bool turns = track.what == Clip::What::Turn;
        const bool isStill = std::ranges::all_of(track.values, [&](auto& value) { return value == track.values[0]; });
        const std::vector<float>& keys = isStill ? ends : times;
        std::vector<float> values;
        Quaternion before;
        for (float time : keys) {
            auto v = track.at(time);
            if (turns) {
                Quaternion q = Quaternion::euler(v[0], v[1], v[2]);
                if (q.x * before.x + q.y * before.y + q.z * before.z + q.w * before.w < 0) q = {-q.x, -q.y, -q.z, -q.w};
                before = q;
                values.insert(values.end(), {q.x, -q.y, -q.z, q.w});
            } else if (track.what == Clip::What::Scale) {
                values.insert(values.end(), {v[0], v[1], v[2]});
            } else {
                values.insert(values.end(), {-v[0] * scale, v[1] * scale, v[2] * scale});
            }
        }
        int output = file.add(values, turns ? "VEC4" : "VEC3", 5126, turns ? 4 : 3);
        channels.push_back(format("{{\"sampler\":{0},\"target\":{{\"node\":{1},\"path\":\"{2}\"}}}}", samplers.size(),
                                  bone - figure.bones.begin() + 1,
                                  turns                             ? "rotation"
                                  : track.what == Clip::What::Scale ? "scale"
                                                                    : "translation"));
        samplers.push_back(
            format("{{\"input\":{0},\"output\":{1}}}", file.add(keys, "SCALAR", 5126, 1, range), output));
    }
    return format("{{\"name\":\"{0}\",\"channels\":{1},\"samplers\":{2}}}", clip.name(), list(channels),
                  list(samplers));
}

} // namespace

std::string gltfFile(const std::string& name, const Sculptor& figure, const std::vector<std::unique_ptr<Clip>>& moves,
                     const Image& picture, float scale) {
    File file;
    std::vector<float> places, normals, uvs;
    std::vector<uint8_t> joints, weights;
    Vector3 low{1e9f, 1e9f, 1e9f}, high = low * -1;
    for (const Mesh::Vertex& vertex : figure.vertices) {
        Vector3 p = mirrored(vertex.place) * scale, n = mirrored(vertex.normal);
        places.insert(places.end(), {p.x, p.y, p.z});
        normals.insert(normals.end(), {n.x, n.y, n.z});
        uvs.insert(uvs.end(), {vertex.uv.x, 1 - vertex.uv.y});
        low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
        int rest = 255; // the four weights must add up to 255
        for (size_t i = 0; i < 4; i++) {
            int share = std::min(rest, static_cast<int>(std::lround(vertex.weights[i] * 255)));
            weights.push_back(static_cast<uint8_t>(share));
            joints.push_back(share ? vertex.bones[i] : 0);
            rest -= share;
        }
        weights[weights.size() - 4] = static_cast<uint8_t>(weights[weights.size() - 4] + rest);
    }
    std::vector<uint16_t> corners(figure.triangles.begin(), figure.triangles.end());
    if (figure.vertices.size() > 65535) throw RangeError("\"" + name + "\" has too many vertices");

    int position =
        file.add(places, "VEC3", 5126, 3,
                 format(",\"min\":{0},\"max\":{1}", numbers({low.x, low.y, low.z}), numbers({high.x, high.y, high.z})),
                 34962);
    int normal = file.add(normals, "VEC3", 5126, 3, "", 34962), uv = file.add(uvs, "VEC2", 5126, 2, "", 34962);
    int joint = file.add(joints, "VEC4", 5121, 4, "", 34962),
        weight = file.add(weights, "VEC4", 5121, 4, ",\"normalized\":true", 34962);
    int index = file.add(corners, "SCALAR", 5123, 1, "", 34963);

    std::vector<std::string> nodes, roots{"0"}, bones;
    std::vector<float> inverses;
    nodes.push_back(format("{{\"name\":\"Body\",\"mesh\":0,\"skin\":0}}"));
    for (size_t i = 0; i < figure.bones.size(); i++) {
        const Bone& bone = figure.bones[i];
        Vector3 at = mirrored(bone.parent < 0 ? bone.at : bone.at - figure.bones[static_cast<size_t>(bone.parent)].at) *
                     scale,
                whole = mirrored(bone.at) * scale;
        std::vector<std::string> children;
        for (size_t child = 0; child < figure.bones.size(); child++)
            if (figure.bones[child].parent == static_cast<int>(i)) children.push_back(std::to_string(child + 1));
        nodes.push_back(format("{{\"name\":\"{0}\",\"translation\":{1}{2}}}", bone.name, numbers({at.x, at.y, at.z}),
                               children.empty() ? "" : ",\"children\":" + list(children)));
        if (bone.parent < 0) roots.push_back(std::to_string(i + 1));
        bones.push_back(std::to_string(i + 1));
        inverses.insert(inverses.end(), {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, -whole.x, -whole.y, -whole.z, 1});
    }
    int inverse = file.add(inverses, "MAT4", 5126, 16);

    std::vector<std::string> clips;
    for (auto& move : moves) clips.push_back(clipJson(file, figure, *move, scale));

    std::string png = picture.png();
    while (file.data.size() % 4) file.data += '\0';
    file.views.push_back(
        format("{{\"buffer\":0,\"byteOffset\":{0},\"byteLength\":{1}}}", file.data.size(), png.size()));
    file.data += png;
    while (file.data.size() % 4) file.data += '\0';

    std::string json = "{\"asset\":{\"version\":\"2.0\"},\"scene\":0,\"scenes\":[{\"nodes\":" + list(roots) +
                       "}],\"nodes\":" + list(nodes);
    json += format(
        ",\"meshes\":[{{\"name\":\"Body\",\"primitives\":[{{\"attributes\":{{\"POSITION\":{0},\"NORMAL\":{1},"
        "\"TEXCOORD_0\":{2},\"JOINTS_0\":{3},\"WEIGHTS_0\":{4}}},\"indices\":{5},\"material\":0}}]}}]",
        position, normal, uv, joint, weight, index);
    json += format(",\"skins\":[{{\"joints\":{0},\"inverseBindMatrices\":{1}}}]", list(bones), inverse);
    json +=
        ",\"materials\":[{\"name\":\"Body\",\"pbrMetallicRoughness\":{\"baseColorTexture\":{\"index\":0},"
        "\"metallicFactor\":0}}],\"textures\":[{\"source\":0,\"sampler\":0}]";
    json += ",\"samplers\":[{\"magFilter\":9729,\"minFilter\":9987,\"wrapS\":33071,\"wrapT\":33071}]";
    json += format(",\"images\":[{{\"name\":\"Colors\",\"mimeType\":\"image/png\",\"bufferView\":{0}}}]",
                   file.views.size() - 1);
    json += ",\"animations\":" + list(clips) + ",\"accessors\":" + list(file.accessors) +
            ",\"bufferViews\":" + list(file.views);
    json += format(",\"buffers\":[{{\"byteLength\":{0}}}]}}", file.data.size());
    while (json.size() % 4) json += ' ';

    auto number = [](uint32_t value) { return std::string(reinterpret_cast<const char*>(&value), 4); };
    auto size = [](const std::string& part) { return static_cast<uint32_t>(part.size()); };
    return "glTF" + number(2) + number(28 + size(json) + size(file.data)) + number(size(json)) + "JSON" + json +
           number(size(file.data)) + std::string("BIN\0", 4) + file.data;
}
