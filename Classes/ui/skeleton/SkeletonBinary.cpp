#include "ui/skeleton/SkeletonBinary.h"

#include <bit>
#include <cmath>

#include "engine/anim/Atlas.h"
#include "engine/system/Files.h"
#include "ui/skeleton/SkeletonFault.h"

using namespace engine;

SkeletonBinary::Data SkeletonBinary::readSkeletonDataFile(SkeletonReader& reader, const std::string& path) {
    auto bytes = Files::read(path);
    if (!bytes) {
        reader.error = "Unable to read skeleton file: " + path;
        return nullptr;
    }
    return readSkeletonData(reader, reinterpret_cast<const unsigned char*>(bytes->data()),
                            static_cast<int>(bytes->size()));
}

SkeletonBinary::Data SkeletonBinary::readSkeletonData(SkeletonReader& reader, const unsigned char* bytes,
                                                      int length) {
    BufferedStream stream(bytes, length);
    return Read(reader, stream);
}

SkeletonBinary::Data SkeletonBinary::Read(SkeletonReader& reader, BufferedStream& stream) {
    SkeletonBinary binary(reader, stream);
    try {
        binary.ReadAll();
        return std::move(binary.mData);
    } catch (const SkeletonFault& fault) {
        reader.error =
            "Broken skeleton, at byte " + std::to_string(stream.getPosition()) + ": " + fault.what();
        return nullptr;
    }
}

int SkeletonBinary::ReadInt(BufferedStream& stream) {
    uint32_t value = 0;
    for (int i = 0; i < 4; ++i)
        value = value << 8 | stream.readByte();
    return static_cast<int>(value);
}

int SkeletonBinary::ReadInt(BufferedStream& stream, bool positive) {
    uint32_t value = 0;
    for (int shift = 0; shift <= 28; shift += 7) {
        uint32_t byte = stream.readByte();
        value |= (shift < 28 ? byte & 0x7F : byte) << shift;
        if (!(byte & 0x80)) break;
    }
    if (!positive) value = value >> 1 ^ -(value & 1);
    return static_cast<int>(value);
}

float SkeletonBinary::ReadFloat(BufferedStream& stream) {
    return std::bit_cast<float>(ReadInt(stream));
}

std::string SkeletonBinary::ReadString(BufferedStream& stream) {
    std::string text;
    // The length counts characters, and one more than there are.
    for (uint32_t left = ReadInt(stream, true); left > 1; --left) {
        uint8_t lead = stream.readByte();
        int following = lead >> 5 == 6 ? 1 : lead >> 4 == 14 ? 2 : 0;
        for (uint8_t byte = lead; !stream.isPastEnd(); byte = stream.readByte()) {
            text += static_cast<char>(byte);
            if (following-- == 0) break;
        }
        if (stream.isPastEnd()) break;
    }
    return text;
}

Curve SkeletonBinary::ReadCurve(BufferedStream& stream) {
    Curve curve;
    int kind = stream.readByte();
    if (kind == 1) curve.kind = Curve::Kind::Stepped;
    if (kind == 2) {
        curve.kind = Curve::Kind::Bezier;
        for (float* value : {&curve.cx1, &curve.cy1, &curve.cx2, &curve.cy2})
            *value = ReadFloat(stream);
    }
    return curve;
}

int SkeletonBinary::ReadCount(int bytesEach) {
    int count = ReadInt(mStream, true);
    if (count < 0 || count > mStream.getBytesLeft() / bytesEach) throw SkeletonFault("more items than bytes");
    return count;
}

int SkeletonBinary::ReadIndex(size_t listLength, const char* what) {
    int index = ReadInt(mStream, true);
    if (index < 0 || static_cast<size_t>(index) >= listLength)
        throw SkeletonFault(std::string("no such ") + what);
    return index;
}

float SkeletonBinary::ReadNumber() {
    float value = ReadFloat(mStream);
    if (mStream.isPastEnd()) throw SkeletonFault("cut off");
    return std::isfinite(value) ? value : 0;  // one odd value must not cost the figure
}

int SkeletonBinary::ReadNumberAsIndex(size_t listLength, const char* what) {
    double value = ReadNumber();
    if (value > -1 && value < listLength) return static_cast<int>(value);
    throw SkeletonFault(std::string("no such ") + what);
}

std::array<float, 4> SkeletonBinary::ReadColor() {
    std::array<float, 4> color;
    for (float& channel : color)
        channel = mStream.readByte() / 255.0f;
    return color;
}

std::vector<float> SkeletonBinary::ReadFloatArray(float scale) {
    std::vector<float> values(ReadCount(4));
    for (float& value : values)
        value = ReadNumber() * scale;
    return values;
}

std::vector<int> SkeletonBinary::ReadShortArray() {
    std::vector<int> values(ReadCount(2));
    for (int& value : values) {
        value = mStream.readByte() << 8;
        value |= mStream.readByte();
    }
    return values;
}

std::vector<int> SkeletonBinary::ReadIntArray() {
    std::vector<int> values(ReadCount());
    for (int& value : values)
        value = ReadInt(mStream, true);
    return values;
}

void SkeletonBinary::ReadAll() {
    mData = std::make_unique<SkeletonData>();
    mData->hash = ReadString(mStream);
    mData->version = ReadString(mStream);
    mData->width = ReadNumber();
    mData->height = ReadNumber();
    mNonessential = ReadBoolean(mStream);
    if (mNonessential) ReadString(mStream);  // the images folder
    ReadBones();
    ReadIkConstraints();
    ReadSlots();

    mData->skins.push_back(ReadSkin("default"));
    for (int left = ReadCount(2); left > 0; --left) {
        std::string name = ReadString(mStream);
        mData->skins.push_back(ReadSkin(name));
    }
    ReadEvents();
    for (int left = ReadCount(7); left > 0; --left) {
        std::string name = ReadString(mStream);
        mData->animations.push_back(ReadAnimation(name));
    }
    if (mStream.isPastEnd()) throw SkeletonFault("cut off");
}

void SkeletonBinary::ReadBones() {
    for (int left = ReadCount(30); left > 0; --left) {
        BoneData bone;
        bone.name = ReadString(mStream);
        bone.parent = ReadIndex(mData->bones.size() + 1, "parent bone") - 1;
        bone.x = ReadNumber() * mScale;
        bone.y = ReadNumber() * mScale;
        bone.scaleX = ReadNumber();
        bone.scaleY = ReadNumber();
        bone.rotation = ReadNumber();
        bone.length = ReadNumber() * mScale;
        bone.flipX = ReadBoolean(mStream);
        bone.flipY = ReadBoolean(mStream);
        bone.inheritScale = ReadBoolean(mStream);
        bone.inheritRotation = ReadBoolean(mStream);
        if (mNonessential) ReadColor();
        mData->bones.push_back(std::move(bone));
    }
}

void SkeletonBinary::ReadIkConstraints() {
    for (int left = ReadCount(8); left > 0; --left) {
        IkData ik;
        ik.name = ReadString(mStream);
        for (int bones = ReadCount(); bones > 0; --bones)
            ik.bones.push_back(ReadIndex(mData->bones.size(), "bone"));
        ik.target = ReadIndex(mData->bones.size(), "bone");
        ik.mix = ReadNumber();
        ik.bendDirection = ReadSByte(mStream);
        mData->ikConstraints.push_back(std::move(ik));
    }
}

void SkeletonBinary::ReadSlots() {
    for (int left = ReadCount(8); left > 0; --left) {
        SlotData slot;
        slot.name = ReadString(mStream);
        slot.bone = ReadIndex(mData->bones.size(), "bone");
        slot.color = ReadColor();
        slot.attachment = ReadString(mStream);
        slot.additive = ReadInt(mStream, true) != 0;
        mData->slots.push_back(std::move(slot));
    }
}

SkeletonSkin SkeletonBinary::ReadSkin(const std::string& name) {
    SkeletonSkin skin{name, {}};
    for (int slots = ReadCount(2); slots > 0; --slots) {
        int slot = ReadIndex(mData->slots.size(), "slot");
        for (int left = ReadCount(3); left > 0; --left) {
            std::string key = ReadString(mStream);
            if (auto attachment = ReadAttachment(key))
                skin.entries.push_back({slot, key, std::move(attachment)});
        }
    }
    return skin;
}

std::shared_ptr<Attachment> SkeletonBinary::ReadAttachment(const std::string& key) {
    auto attachment = std::make_shared<Attachment>();
    attachment->name = ReadString(mStream);
    if (attachment->name.empty()) attachment->name = key;
    int kind = mStream.readByte();
    if (kind > 3) return nullptr;
    attachment->kind = static_cast<Attachment::Kind>(kind);
    if (attachment->kind == Attachment::Kind::Box) {
        attachment->vertices = ReadFloatArray(mScale);
        return attachment;
    }

    attachment->path = ReadString(mStream);
    if (attachment->path.empty()) attachment->path = attachment->name;
    if (attachment->kind == Attachment::Kind::Region) {
        attachment->x = ReadNumber() * mScale;
        attachment->y = ReadNumber() * mScale;
        attachment->scaleX = ReadNumber();
        attachment->scaleY = ReadNumber();
        attachment->rotation = ReadNumber();
        attachment->width = ReadNumber() * mScale;
        attachment->height = ReadNumber() * mScale;
        attachment->color = ReadColor();
    } else {
        bool skinned = attachment->kind == Attachment::Kind::SkinnedMesh;
        attachment->regionUVs = ReadFloatArray(1);
        attachment->triangles = ReadShortArray();
        if (skinned)
            ReadSkinnedVertices(*attachment);
        else
            attachment->vertices = ReadFloatArray(mScale);
        if (!attachment->isSoundMesh()) throw SkeletonFault("a mesh that doesn't fit its picture");
        attachment->color = ReadColor();
        uint32_t hull = ReadInt(mStream, true);
        attachment->hullLength = static_cast<int>(skinned ? hull * 2 : hull);
        if (mNonessential) ReadMeshEdges(*attachment);
    }
    return mAtlas.place(*attachment) ? attachment : nullptr;
}

void SkeletonBinary::ReadSkinnedVertices(Attachment& attachment) {
    for (int left = ReadCount(4); left > 0;) {
        int influences = ReadNumberAsIndex((left - 1) / 4 + 1, "number of bones");
        left -= 1 + influences * 4;
        attachment.bones.push_back(influences);
        for (; influences > 0; --influences) {
            attachment.bones.push_back(ReadNumberAsIndex(mData->bones.size(), "bone"));
            attachment.weights.push_back(ReadNumber() * mScale);
            attachment.weights.push_back(ReadNumber() * mScale);
            attachment.weights.push_back(ReadNumber());
        }
    }
}

void SkeletonBinary::ReadMeshEdges(Attachment& attachment) {
    attachment.edges = ReadIntArray();
    attachment.width = ReadNumber() * mScale;
    attachment.height = ReadNumber() * mScale;
}

void SkeletonBinary::ReadEvents() {
    for (int left = ReadCount(7); left > 0; --left) {
        SkeletonEvent event;
        event.name = ReadString(mStream);
        event.intValue = ReadInt(mStream, false);
        event.floatValue = ReadNumber();
        event.stringValue = ReadString(mStream);
        mData->events.push_back(std::move(event));
    }
}
