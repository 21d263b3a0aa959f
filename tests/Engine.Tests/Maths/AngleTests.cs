/*
 * Checks the rotation helpers, which take degrees and treat +Z as forward, and the reproducibility
 * of the noise. Rotations are judged by where they send a vector, using Near with a small
 * tolerance for rounding. The noise is instead compared bit for bit through a hash.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Maths;

public class AngleTests
{
    static void Near(Vector3 expected, Vector3 actual) => Assert.True((expected - actual).Length() < 1e-4f, $"expected {expected}, got {actual}");

    [Fact]
    public void Yaw_turns_forward_into_right_and_euler_angles_apply_z_then_x_then_y()
    {
        Near(Vector3.UnitX, Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, 90, 0)));
        var steps = Vector3.Transform(Vector3.UnitX, Angles.FromEuler(0, 0, 30));
        steps = Vector3.Transform(steps, Angles.FromEuler(40, 0, 0));
        steps = Vector3.Transform(steps, Angles.FromEuler(0, 50, 0));
        Near(steps, Vector3.Transform(Vector3.UnitX, Angles.FromEuler(40, 50, 30)));
    }

    /// <summary>
    /// Near knows no wrap-around, so 359 has to come back as 359 and not as -1.
    /// </summary>
    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(320, 200, 0)]
    [InlineData(0, 359, 5)]
    public void Euler_angles_survive_the_conversion_to_a_quaternion(float x, float y, float z) =>
        Near(new(x, y, z), Angles.ToEuler(Angles.FromEuler(x, y, z)));

    [Fact]
    public void LookRotation_turns_forward_into_the_direction()
    {
        // Straight up and down are parallel to the up vector, where a cross product with it
        // vanishes; (0, 0, -1) is a half turn from forward.
        foreach (var direction in new Vector3[] { new(1, 2, 3), new(0, 1, 0), new(0, -1, 0), new(-1, 0, 0), new(0, 0, -1) })
            Near(Vector3.Normalize(direction), Vector3.Transform(Vector3.UnitZ, Angles.LookRotation(direction, Vector3.UnitY)));
    }

    [Fact]
    public void Noise_is_identical_on_every_machine_and_covers_its_range()
    {
        var hash = 17;
        float low = 1, high = 0;
        for (var i = 0; i < 20000; i++)
        {
            var value = Noise.Perlin(i * 0.137f - 900, i * 0.071f + 3);
            // Depends on the bits and the order of the samples, so a change in the last bit of one
            // value changes the result. Overflow wraps on purpose.
            hash = unchecked(hash * 31 + BitConverter.SingleToInt32Bits(value));
            low = Math.Min(low, value);
            high = Math.Max(high, value);
        }
        Assert.InRange(low, -0.15f, 0.1f);
        Assert.InRange(high, 0.9f, 1.15f);
        Assert.Equal(867686938, hash);
    }
}
