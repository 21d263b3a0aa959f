using System.Numerics;

namespace Tamberlyn.Session.Tests;

public sealed class WireReaderTests
{
    readonly record struct Motion(bool IsFast, int Id, float Speed);

    readonly record struct Pose(byte Flags, Vector2 Offset, Motion Motion);

    [Fact]
    public void Floats_inside_structs_must_be_finite()
    {
        // As a float, the bits of -1 would be NaN.
        var valid = new Pose(255, new(1, 2), new(true, -1, 3));
        Assert.Equal((true, true), Read(valid));
        Assert.All([valid with { Offset = new(1, float.NaN) }, valid with { Motion = new(true, 7, float.PositiveInfinity) }], pose => Assert.Equal((false, false), Read(pose)));
    }

    /// <summary>Whether the reader accepts the value alone, and as the second item of an array.</summary>
    static (bool Alone, bool InArray) Read(Pose pose)
    {
        var (alone, array) = (new WireWriter(), new WireWriter());
        alone.Write(pose);
        array.Write([default, pose]);
        var aloneReader = new WireReader(alone.Written);
        var arrayReader = new WireReader(array.Written);
        return (aloneReader.Read<Pose>() == pose && aloneReader.IsFullyRead, arrayReader.ReadArray<Pose>().ElementAtOrDefault(1) == pose && arrayReader.IsFullyRead);
    }
}
