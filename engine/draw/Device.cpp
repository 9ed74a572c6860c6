#include "engine/draw/Device.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <utility>

#include "engine/base/Log.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DeviceState.h"
#include "engine/draw/Edges.h"

namespace engine {

using namespace gpu;

int Device::drawCalls = 0;

double Device::workTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}
int Device::triangles = 0;
ShaderValues Device::sceneValues;

namespace {

uint32_t lastContext = 0;
bool desktop = true, software = false;
PFNGLGETGRAPHICSRESETSTATUSPROC* resetStatus = nullptr; // null: the driver does not report resets

struct Frame {
    GLuint frame = 0, color = 0, depth = 0; // frame 0 is the framebuffer of the window
};
struct Screen {
    // With multisampling, `drawn` is resolved into `shown`; otherwise both are the same framebuffer.
    Frame drawn, shown;
    int width = 0, height = 0, samples = 0;
    bool intoWindow = false;
    uint32_t context = 0;
};
Screen screen;

int targetWidth = 0, targetHeight = 0;

// A copy of the depths that a camera has drawn, for shaders with a texture _SceneDepth.
struct SceneDepth {
    GLuint frame = 0, texture = 0;
    int width = 0, height = 0;
    uint32_t context = 0;
    bool isFresh = false; // already copied for the current camera
} sceneDepth;
GLuint quadIndices = 0;
int quadIndexCount = 0;

constexpr const char* attributeNames[] = {"position",    "normal", "tangent", "uv",    "uv2",
                                          "vertexColor", "joints", "weights", "extra", "extra2"};

enum BuiltIn { WorldMatrix, ViewMatrix, Projection, ViewProjection, CameraPlace, TimeNow, BuiltInCount };
constexpr const char* builtInNames[] = {"world", "view", "projection", "viewProjection", "cameraPlace", "time"};

void forgetBound() { bound = Bound(); }

void applyState(const DrawState& state) {
    if (bound.isStateKnown && bound.state == state) return;
    using Blend = DrawState::Blend;
    if (state.blend == Blend::None) {
        glDisable(GL_BLEND);
    } else {
        glEnable(GL_BLEND);
        if (state.blend == Blend::Mix) glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        else if (state.blend == Blend::Add) glBlendFunc(GL_ONE, GL_ONE);
        else glBlendFunc(GL_DST_COLOR, GL_ZERO);
    }
    if (state.depthTest || state.depthWrite) glEnable(GL_DEPTH_TEST);
    else glDisable(GL_DEPTH_TEST);
    glDepthFunc(state.depthTest ? GL_LEQUAL : GL_ALWAYS);
    glDepthMask(state.depthWrite);
    if (state.cull == DrawState::Cull::None) {
        glDisable(GL_CULL_FACE);
    } else {
        glEnable(GL_CULL_FACE);
        glCullFace(state.cull == DrawState::Cull::Front ? GL_FRONT : GL_BACK);
    }
    bound.state = state;
    bound.isStateKnown = true;
}

// Returns a texture with the depths that were drawn so far, or 0 if the target is the window, whose depths can't be
// read.
GLuint copySceneDepth() {
    if (target == 0) return 0;
    SceneDepth& copy = sceneDepth;
    if (copy.isFresh) return copy.texture;
    copy.isFresh = true;
    if (copy.context != context || copy.width != targetWidth || copy.height != targetHeight) {
        if (copy.context == context) {
            glDeleteFramebuffers(1, &copy.frame);
            glDeleteTextures(1, &copy.texture);
            std::replace(std::begin(bound.textures), std::end(bound.textures), copy.texture, GLuint{0});
        }
        copy = {0, 0, targetWidth, targetHeight, context, true};
        glGenTextures(1, &copy.texture);
        bindTexture(Bound::Work, copy.texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH24_STENCIL8, targetWidth, targetHeight, 0, GL_DEPTH_STENCIL,
                     GL_UNSIGNED_INT_24_8, nullptr);
        for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST);
        glGenFramebuffers(1, &copy.frame);
        glBindFramebuffer(GL_FRAMEBUFFER, copy.frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_TEXTURE_2D, copy.texture, 0);
        constexpr GLenum noColor = GL_NONE; // OpenGL 3.3 needs the next two calls for a framebuffer without colours
        glDrawBuffers(1, &noColor);
        glReadBuffer(noColor);
    }
    glDisable(GL_SCISSOR_TEST);
    bound.isScissorOn = false;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, copy.frame);
    glBlitFramebuffer(0, 0, targetWidth, targetHeight, 0, 0, targetWidth, targetHeight, GL_DEPTH_BUFFER_BIT,
                      GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    return copy.texture;
}

void free(Frame& frame) {
    glDeleteFramebuffers(1, &frame.frame);
    glDeleteRenderbuffers(1, &frame.color);
    glDeleteRenderbuffers(1, &frame.depth);
    frame = Frame();
}

Frame makeFrame(int width, int height, int samples) {
    Frame frame;
    glGenFramebuffers(1, &frame.frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame.frame);
    auto attach = [&](GLuint& name, GLenum format, GLenum where) {
        glGenRenderbuffers(1, &name);
        glBindRenderbuffer(GL_RENDERBUFFER, name);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, where, GL_RENDERBUFFER, name);
    };
    attach(frame.color, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(frame.depth, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
    return frame;
}

void resolve() {
    if (screen.drawn.frame == screen.shown.frame) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.drawn.frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, screen.shown.frame);
    glDisable(GL_SCISSOR_TEST);
    bound.isScissorOn = false;
    glBlitFramebuffer(0, 0, screen.width, screen.height, 0, 0, screen.width, screen.height, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
}

Image readFrame(GLuint frame, int width, int height) {
    Image image(width, height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    for (int y = 0; y < height / 2; y++)
        std::swap_ranges(image.at(0, y), image.at(0, y) + width * 4, image.at(0, height - 1 - y));
    return image;
}

} // namespace

struct Shader::OnGpu {
    uint32_t context = 0;
    GLuint program = 0;
    GLint builtIn[BuiltInCount];
    struct Place {
        const Property* property;
        GLint location;
        int unit;
    };
    std::vector<Place> places;
    // A second program for draw calls with a _SunShadow above 0, compiled with SHADOWS defined. An "if" in a single
    // program would be slow on software renderers.
    std::unique_ptr<OnGpu> shadowed;
    ~OnGpu() {
        if (context != 0 && context == gpu::context) glDeleteProgram(program);
    }
};

struct Geometry::OnGpu {
    uint32_t context = 0;
    GLuint array = 0, vertices = 0, indices = 0;
    ~OnGpu() {
        if (context == 0 || context != gpu::context) return;
        glDeleteVertexArrays(1, &array);
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &indices);
        if (bound.geometry == array) bound.geometry = 0;
    }
};

// ---- Shaders ----

static constexpr const char* Common = R"(
uniform mat4 world;
uniform mat4 view;
uniform mat4 projection;
uniform mat4 viewProjection;
uniform vec3 cameraPlace;
uniform vec4 time;
#ifdef VERTEX
// MeshDrawing draws a transparent mesh with two shaders, which must compute exactly the same depths.
invariant gl_Position;
#define IN in
#define PASS out
#else
#define PASS in
out vec4 color;
#endif
#line 1
)";

static GLuint compileStep(GLenum step, const std::string& text, bool isShadowed, std::string& failure) {
    std::string start =
        desktop ? "#version 330 core\n"
                : "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2D;\n";
    start += step == GL_VERTEX_SHADER ? "#define VERTEX\n" : "#define FRAGMENT\n";
    if (isShadowed) start += "#define SHADOWS\n";
    start += Common;
    const char* parts[] = {start.c_str(), text.c_str()};
    GLuint shader = glCreateShader(step);
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (!done) {
        char words[2000] = "";
        glGetShaderInfoLog(shader, sizeof(words), nullptr, words);
        failure += words;
    }
    return shader;
}

static GLuint link(const std::string& text, bool isShadowed, std::string& failure) {
    GLuint steps[] = {compileStep(GL_VERTEX_SHADER, text, isShadowed, failure),
                      compileStep(GL_FRAGMENT_SHADER, text, isShadowed, failure)};
    GLuint program = glCreateProgram();
    for (GLuint i = 0; i < std::size(attributeNames); i++) glBindAttribLocation(program, i, attributeNames[i]);
    for (GLuint step : steps) {
        glAttachShader(program, step);
        glDeleteShader(step);
    }
    if (failure.empty()) {
        glLinkProgram(program);
        GLint done = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &done);
        char words[2000] = "it does not link";
        if (!done) {
            glGetProgramInfoLog(program, sizeof(words), nullptr, words);
            failure = words;
        }
    }
    if (failure.empty()) return program;
    glDeleteProgram(program);
    return 0;
}

Shader::~Shader() = default;

Shader::OnGpu& Device::compile(Shader& shader, bool isShadowed) {
    if (!shader.onGpu_) shader.onGpu_ = std::make_shared<Shader::OnGpu>();
    if (isShadowed && !shader.onGpu_->shadowed) shader.onGpu_->shadowed = std::make_unique<Shader::OnGpu>();
    Shader::OnGpu& onGpu = isShadowed ? *shader.onGpu_->shadowed : *shader.onGpu_;
    if (onGpu.context == context) return onGpu;
    bool again = onGpu.context != 0;
    onGpu.context = context;
    onGpu.places.clear();
    std::string failure;
    onGpu.program = link(shader.text_, isShadowed, failure);
    if (onGpu.program == 0) {
        if (!again) log::error("Shader \"{0}\": {1}", shader.name(), failure);
        std::string none;
        onGpu.program = link(
            "#ifdef VERTEX\nIN vec3 position;\nvoid main() { gl_Position = viewProjection * world * vec4(position, "
            "1.0); }\n"
            "#else\nvoid main() { color = vec4(0.28, 0.26, 0.23, 0.45); }\n#endif\n",
            false, none);
    }
    for (int i = 0; i < BuiltInCount; i++) onGpu.builtIn[i] = glGetUniformLocation(onGpu.program, builtInNames[i]);
    int unit = 0;
    for (const Shader::Property& property : shader.properties()) {
        GLint location = glGetUniformLocation(onGpu.program, std::string(property.name.text()).c_str());
        if (location < 0) continue;
        bool texture = property.kind == Shader::Property::Kind::Texture && unit < Bound::Work;
        onGpu.places.push_back({&property, location, texture ? unit++ : 0});
    }
    glUseProgram(onGpu.program);
    bound.program = onGpu.program;
    for (auto& place : onGpu.places)
        if (place.property->kind == Shader::Property::Kind::Texture) glUniform1i(place.location, place.unit);
    return onGpu;
}

const Vector4& Device::vector(const Call& call, const Shader::Property& property) {
    const ShaderValues* sources[] = {call.own, call.material, &sceneValues};
    for (const ShaderValues* values : sources)
        if (const Vector4* value = values ? values->vector(property.name) : nullptr) return *value;
    return property.initial;
}

void Device::setValues(const View& view, const Call& call, Shader::OnGpu& onGpu) {
    auto matrix = [&](BuiltIn which, const Matrix& m) {
        if (onGpu.builtIn[which] >= 0) glUniformMatrix4fv(onGpu.builtIn[which], 1, GL_FALSE, m.m);
    };
    matrix(WorldMatrix, call.world);
    matrix(ViewMatrix, view.view);
    matrix(Projection, view.projection);
    matrix(ViewProjection, view.viewProjection);
    if (onGpu.builtIn[CameraPlace] >= 0)
        glUniform3f(onGpu.builtIn[CameraPlace], view.place.x, view.place.y, view.place.z);
    if (onGpu.builtIn[TimeNow] >= 0) // modulo one hour, for the precision of 32-bit floats
        glUniform4f(onGpu.builtIn[TimeNow], static_cast<float>(std::fmod(gameTime(), 3600)),
                    static_cast<float>(std::fmod(realTime(), 3600)), frameTime(), 0);

    using Kind = Shader::Property::Kind;
    const ShaderValues* sources[] = {call.own, call.material, &sceneValues};
    for (auto& place : onGpu.places) {
        const Shader::Property& property = *place.property;
        static const Name depths("_SceneDepth");
        if (property.kind == Kind::Texture && property.name == depths) {
            const GLuint copy = copySceneDepth();
            bindTexture(place.unit, copy != 0 ? copy : nameOf(&Texture::white(), {}));
        } else if (property.kind == Kind::Texture) {
            const Texture* texture = nullptr;
            for (const ShaderValues* values : sources) {
                if (const Ref<Texture>* reference = values ? values->texture(property.name) : nullptr) {
                    static Texture& nothing = *new Texture("nothing", Image(1, 1)); // drawn for a destroyed texture
                    texture = *reference || reference->id() == 0 ? reference->get() : &nothing;
                    break;
                }
            }
            bindTexture(place.unit, nameOf(texture, property.initial));
        } else if (property.kind == Kind::Matrix) {
            const std::vector<Matrix>* list = nullptr;
            for (const ShaderValues* values : sources)
                if (values && !list)
                    for (auto& matrices : values->matrices)
                        if (matrices.name == property.name) list = &matrices.list;
            static const std::vector<Matrix> unit(1);
            if (!list || list->empty()) list = &unit;
            glUniformMatrix4fv(place.location, std::min(property.count, static_cast<int>(list->size())), GL_FALSE,
                               list->front().m);
        } else {
            const Vector4& value = vector(call, property);
            if (property.parts == 1) glUniform1f(place.location, value.x);
            else if (property.parts == 2) glUniform2f(place.location, value.x, value.y);
            else if (property.parts == 3) glUniform3f(place.location, value.x, value.y, value.z);
            else glUniform4f(place.location, value.x, value.y, value.z, value.w);
        }
    }
}

// ---- Geometry ----

static int sizeOf(const VertexPart& part) {
    int each = part.kind == VertexPart::Kind::Float ? 4 : part.kind == VertexPart::Kind::Short ? 2 : 1;
    return each * part.count;
}

Geometry::Geometry(std::vector<VertexPart> list, Shape shape, bool changesOften)
    : parts(std::move(list)), shape(shape), changesOften(changesOften), onGpu(new OnGpu) {
    for (const VertexPart& part : parts) stride_ += sizeOf(part);
}
Geometry::~Geometry() = default;

void Geometry::setVertices(const void* data, size_t count) {
    auto* bytes = static_cast<const uint8_t*>(data);
    vertices.assign(bytes, bytes + count * static_cast<size_t>(stride_));
    verticesChanged = true;
}

void Geometry::setIndices(std::vector<uint32_t> list) {
    indices = std::move(list);
    quads = false;
    indicesChanged = true;
}

void Geometry::useQuadIndices() {
    indices.clear();
    quads = true;
}

static void growQuadIndices(int count) {
    if (count <= quadIndexCount) return;
    quadIndexCount = std::max(count, 6 * 4096);
    std::vector<uint32_t> list;
    list.reserve(static_cast<size_t>(quadIndexCount));
    for (uint32_t corner = 0; static_cast<int>(list.size()) < quadIndexCount; corner += 4)
        for (uint32_t offset : {0u, 1u, 2u, 0u, 2u, 3u}) list.push_back(corner + offset);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.size() * 4), list.data(), GL_STATIC_DRAW);
}

void Device::bind(Geometry& geometry) {
    Geometry::OnGpu& onGpu = *geometry.onGpu;
    bool fresh = onGpu.context != context;
    if (fresh) {
        onGpu.context = context;
        glGenVertexArrays(1, &onGpu.array);
        glGenBuffers(1, &onGpu.vertices);
        glGenBuffers(1, &onGpu.indices);
    }
    if (bound.geometry != onGpu.array) {
        glBindVertexArray(onGpu.array);
        bound.geometry = onGpu.array;
    }
    GLenum use = geometry.changesOften ? GL_STREAM_DRAW : GL_STATIC_DRAW;
    if (fresh || geometry.verticesChanged) {
        glBindBuffer(GL_ARRAY_BUFFER, onGpu.vertices);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(geometry.vertices.size()), geometry.vertices.data(), use);
        geometry.verticesChanged = false;
    }
    if (fresh) {
        size_t offset = 0;
        for (const VertexPart& part : geometry.parts) {
            auto place = static_cast<GLuint>(part.attribute);
            using Kind = VertexPart::Kind;
            GLenum type = part.kind == Kind::Float   ? GL_FLOAT
                          : part.kind == Kind::Short ? GL_UNSIGNED_SHORT
                                                     : GL_UNSIGNED_BYTE;
            glEnableVertexAttribArray(place);
            glVertexAttribPointer(place, part.count, type, part.kind == Kind::Share, geometry.stride_,
                                  reinterpret_cast<void*>(offset));
            offset += static_cast<size_t>(sizeOf(part));
        }
    }
    if (geometry.quads) {
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, quadIndices);
        growQuadIndices(geometry.vertexCount() / 4 * 6);
    } else if (!geometry.indices.empty()) {
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, onGpu.indices);
        if (fresh || geometry.indicesChanged)
            glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(geometry.indices.size() * 4),
                         geometry.indices.data(), use);
    }
    geometry.indicesChanged = false;
}

// ---- Drawing ----

void Device::draw(const View& view, const Call& call) {
    if (context == 0 || !call.shader) return;
    auto& geometry = const_cast<Geometry&>(call.geometry);
    bool indexed = geometry.quads || !geometry.indices.empty();
    int all = geometry.quads ? geometry.vertexCount() / 4 * 6
              : indexed      ? geometry.indexCount()
                             : geometry.vertexCount();
    int first = std::clamp(call.first, 0, all);
    int count = call.count < 0 ? all - first : std::min(call.count, all - first);
    if (count == 0) return;

    static const Name sunShadow("_SunShadow");
    const Shader::Property* shadow = call.shader->property(sunShadow);
    Shader::OnGpu& onGpu = compile(const_cast<Shader&>(*call.shader), shadow && vector(call, *shadow).x > 0);
    if (bound.program != onGpu.program) {
        glUseProgram(onGpu.program);
        bound.program = onGpu.program;
    }
    setValues(view, call, onGpu);
    applyState(call.state ? *call.state : call.shader->state());
    if (call.within) {
        if (!bound.isScissorOn) glEnable(GL_SCISSOR_TEST);
        auto left = static_cast<int>(std::floor(call.within->x)), lower = static_cast<int>(std::floor(call.within->y));
        glScissor(left, lower, std::max(0, static_cast<int>(std::ceil(call.within->right())) - left),
                  std::max(0, static_cast<int>(std::ceil(call.within->top())) - lower));
    } else if (bound.isScissorOn) {
        glDisable(GL_SCISSOR_TEST);
    }
    bound.isScissorOn = call.within != nullptr;
    bind(geometry);
    constexpr GLenum shapes[] = {GL_TRIANGLES, GL_TRIANGLE_STRIP, GL_LINES, GL_LINE_STRIP, GL_POINTS};
    GLenum shape = shapes[static_cast<int>(geometry.shape)];
    if (indexed) glDrawElements(shape, count, GL_UNSIGNED_INT, reinterpret_cast<void*>(static_cast<size_t>(first) * 4));
    else glDrawArrays(shape, first, count);
    drawCalls++;
    triangles += count / 3;
}

void Device::beginScreen() {
    if (context == 0) return;
    target = screen.drawn.frame;
    targetWidth = screen.width;
    targetHeight = screen.height;
    sceneDepth.isFresh = false;
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(0, 0, screen.width, screen.height);
}

void Device::beginTexture(RenderTexture& texture, Color clear) {
    if (context == 0) return;
    if (texture.onGpu_->context != context) upload(texture);
    target = texture.onGpu_->frame;
    targetWidth = texture.width();
    targetHeight = texture.height();
    sceneDepth.isFresh = false;
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(0, 0, texture.width(), texture.height());
    glDisable(GL_SCISSOR_TEST);
    bound.isScissorOn = bound.isStateKnown = false;
    glDepthMask(GL_TRUE);
    glClearColor(clear.r, clear.g, clear.b, clear.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void Device::smoothEdges(RenderTexture& texture) {
    static std::vector<uint8_t> pixels; // static, so that the next frame reuses its memory
    if (context == 0 || texture.onGpu_->context != context) return;
    const int width = texture.width(), height = texture.height();
    pixels.resize(static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, texture.onGpu_->frame);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    engine::smoothEdges(pixels.data(), width, height);
    bindTexture(Bound::Work, texture.onGpu_->texture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
}

void Device::beginPixel() {
    if (context == 0) return;
    beginScreen();
    glViewport(0, 0, 1, 1);
}

void Device::makeReady(const Texture& texture) {
    if (context != 0) nameOf(&texture, {});
}

void Device::beginFrame() {
    drawCalls = triangles = 0;
    if (context == 0) return;
    Texture::OnGpu::dropUnseenPhotos();
    beginScreen();
    glDisable(GL_SCISSOR_TEST);
    bound.isScissorOn = false;
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Device::waitForLastFrame() {
    static GLsync last = nullptr;
    static uint32_t contextOfLast = 0;
    if (context == 0) return;
    if (last && contextOfLast == context) {
        glClientWaitSync(last, GL_SYNC_FLUSH_COMMANDS_BIT, GL_TIMEOUT_IGNORED);
        glDeleteSync(last);
    }
    last = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    contextOfLast = context;
}

void Device::beginCamera(const View& view) {
    if (context == 0) return;
    const Camera& camera = *view.camera;
    target = screen.drawn.frame;
    targetWidth = screen.width;
    targetHeight = screen.height;
    sceneDepth.isFresh = false;
    if (RenderTexture* texture = camera.target.get()) {
        if (texture->onGpu_->context != context) upload(*texture);
        target = texture->onGpu_->frame;
        targetWidth = texture->width();
        targetHeight = texture->height();
    }
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(view.x, view.y, view.width, view.height);
    GLbitfield what = (camera.clearsColor ? GL_COLOR_BUFFER_BIT : 0) | (camera.clearsDepth ? GL_DEPTH_BUFFER_BIT : 0);
    if (what == 0) return;
    glEnable(GL_SCISSOR_TEST);
    glScissor(view.x, view.y, view.width, view.height);
    bound.isScissorOn = true;
    bound.isStateKnown = false;
    glDepthMask(GL_TRUE);
    Color c = camera.background;
    glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
    glClear(what);
}

// ---- The screen ----

static PFNGLGETGRAPHICSRESETSTATUSPROC* findResetStatus() {
    if (epoxy_has_gl_extension("GL_ARB_robustness")) return &epoxy_glGetGraphicsResetStatusARB;
    // GL_KHR_robustness adds KHR to the name of this function only in OpenGL ES.
    if (!desktop && epoxy_has_gl_extension("GL_KHR_robustness")) return &epoxy_glGetGraphicsResetStatusKHR;
    if (epoxy_has_gl_extension("GL_EXT_robustness")) return &epoxy_glGetGraphicsResetStatusEXT;
    return nullptr;
}

bool Device::open() {
    desktop = epoxy_is_desktop_gl();
    if (epoxy_gl_version() < (desktop ? 33 : 30)) return false;
    context = ++lastContext;
    forgetBound();
    software = false;
    for (const char* known : {"llvmpipe", "softpipe", "SwiftShader", "Software"})
        software = software || name().find(known) != std::string::npos;
    resetStatus = findResetStatus();
    quadIndexCount = 0;
    glGenBuffers(1, &quadIndices);
    // Values for geometry that lacks these attributes.
    glVertexAttrib4f(static_cast<GLuint>(Attribute::Color), 1, 1, 1, 1);
    glVertexAttrib4f(static_cast<GLuint>(Attribute::Normal), 0, 1, 0, 0);
    glVertexAttrib4f(static_cast<GLuint>(Attribute::Weights), 0, 0, 0, 0);
    if (desktop) glEnable(GL_MULTISAMPLE);
    return true;
}

void Device::close() {
    screen = Screen();
    context = 0;
}

bool Device::isOpen() { return context != 0; }
std::string Device::name() { return isOpen() ? reinterpret_cast<const char*>(glGetString(GL_RENDERER)) : ""; }

bool Device::isSoftware() { return isOpen() && software; }

bool Device::isLost() {
    // Older versions of OpenGL don't report a lost context as an error, so the loop below would not notice it.
    if (resetStatus && (*resetStatus)() != GL_NO_ERROR) return true;
    constexpr GLenum lost = 0x0507; // GL_CONTEXT_LOST
    for (int i = 0; i < 8; i++) {
        GLenum error = glGetError();
        if (error == GL_NO_ERROR) return false;
        if (error == lost) return true;
        log::error("OpenGL error {0}", static_cast<int>(error));
    }
    return false;
}

void Device::resizeScreen(int width, int height, int samples, bool intoWindow) {
    if (context == 0) return;
    GLint most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    samples = std::min(samples, most);
    intoWindow = intoWindow && samples == 0;
    bool same = screen.context == context && screen.width == width && screen.height == height &&
                screen.samples == samples && screen.intoWindow == intoWindow;
    if (same) return;
    if (screen.context == context) {
        if (screen.shown.frame != screen.drawn.frame) free(screen.shown);
        free(screen.drawn);
    }
    screen = {{}, {}, width, height, samples, intoWindow, context};
    if (intoWindow) return;
    screen.drawn = makeFrame(width, height, samples);
    screen.shown = samples > 0 ? makeFrame(width, height, 0) : screen.drawn;
}

bool Device::drawsIntoWindow() { return context != 0 && screen.intoWindow; }

void Device::showIn(int width, int height) {
    if (context == 0 || screen.intoWindow) return;
    resolve();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.shown.frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glDisable(GL_SCISSOR_TEST);
    bound.isScissorOn = false;
    glBlitFramebuffer(0, 0, screen.width, screen.height, 0, 0, width, height, GL_COLOR_BUFFER_BIT,
                      width == screen.width && height == screen.height ? GL_NEAREST : GL_LINEAR);
}

Image Device::readScreen() {
    if (context == 0) return {};
    resolve();
    return readFrame(screen.shown.frame, screen.width, screen.height);
}

Image Device::read(const RenderTexture& texture) {
    if (context == 0 || texture.onGpu_->context != context) return Image(texture.width(), texture.height());
    return readFrame(texture.onGpu_->frame, texture.width(), texture.height());
}

} // namespace engine
