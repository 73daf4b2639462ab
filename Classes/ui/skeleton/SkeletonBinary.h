/// Reads the binary export of skeletons (".skel"). A file that is cut off or contradicts itself gives no data
/// and an error text; one picture that the atlas lacks costs only that picture.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/anim/SkeletonData.h"
#include "engine/anim/SkeletonReader.h"
#include "ui/skeleton/BufferedStream.h"

class SkeletonBinary {
public:
    using Data = std::unique_ptr<engine::SkeletonData>;

    static Data readSkeletonData(engine::SkeletonReader& reader, const unsigned char* bytes, int length);
    static Data readSkeletonDataFile(engine::SkeletonReader& reader, const std::string& path);
    static Data Read(engine::SkeletonReader& reader, BufferedStream& stream);

    // One encoded value each; multi-byte values are big-endian.
    static bool ReadBoolean(BufferedStream& stream) { return stream.readByte() != 0; }
    static signed char ReadSByte(BufferedStream& stream) {
        return static_cast<signed char>(stream.readByte());
    }
    static int ReadInt(BufferedStream& stream);
    /// One to five bytes; unless it is positive its sign sits in the lowest bit.
    static int ReadInt(BufferedStream& stream, bool positive);
    static float ReadFloat(BufferedStream& stream);
    static std::string ReadString(BufferedStream& stream);
    static engine::Curve ReadCurve(BufferedStream& stream);

private:
    SkeletonBinary(engine::SkeletonReader& reader, BufferedStream& stream)
        : mScale(reader.scale), mAtlas(reader.atlas), mStream(stream) {}

    void ReadAll();
    void ReadBones();
    void ReadIkConstraints();
    void ReadSlots();
    engine::SkeletonSkin ReadSkin(const std::string& name);
    std::shared_ptr<engine::Attachment> ReadAttachment(const std::string& key);
    void ReadSkinnedVertices(engine::Attachment& attachment);
    void ReadMeshEdges(engine::Attachment& attachment);
    void ReadEvents();

    // SkeletonBinaryAnimation.cpp
    engine::SkeletonAnimation ReadAnimation(const std::string& name);
    void ReadSlotTimelines(engine::SkeletonAnimation& animation);
    void ReadBoneTimelines(engine::SkeletonAnimation& animation);
    void ReadIkTimelines(engine::SkeletonAnimation& animation);
    void ReadDeformTimelines(engine::SkeletonAnimation& animation);
    engine::DeformKey ReadDeformKey(const engine::Attachment* attachment);
    void ReadDrawOrder(engine::SkeletonAnimation& animation);
    std::vector<int> ReadOrder();
    engine::EventKey ReadEventKey();
    template <class Line, class ReadValue>
    void ReadKeys(engine::SkeletonAnimation& animation, Line line, bool curved, ReadValue readValue);

    /// A count of things that take at least so many bytes each.
    int ReadCount(int bytesEach = 1);
    int ReadIndex(size_t listLength, const char* what);
    float ReadNumber();
    /// Skinned meshes keep their counts and indexes among their floats; what stands behind the point is cut off.
    int ReadNumberAsIndex(size_t listLength, const char* what);
    std::array<float, 4> ReadColor();
    std::vector<float> ReadFloatArray(float scale);
    std::vector<int> ReadShortArray();
    std::vector<int> ReadIntArray();

    float mScale;
    const engine::Atlas& mAtlas;
    BufferedStream& mStream;
    Data mData;
    bool mNonessential = false;
    size_t mOrderedSlots = 0;
};
