/*
 * Shakes a transform by running a routine on the owner that writes a Perlin noise offset to the
 * local position each frame.
 */
using System.Collections;

namespace Tamberlyn.Game;

public static class CameraUtil
{
    /// <summary>Jitters a transform around its parent by up to <paramref name="magnitude"/> on x and y. A larger <paramref name="noise"/> jitters faster.</summary>
    public static void Shake(float duration, float magnitude, float noise, Transform transform, Component owner) =>
        owner.StartRoutine(RunShake(duration, magnitude, noise, transform));

    static IEnumerator RunShake(float duration, float magnitude, float noise, Transform transform)
    {
        var (pathX, pathY) = (GetRandomPointInCircle() * noise, GetRandomPointInCircle() * noise);
        for (var elapsed = 0f; elapsed < duration; elapsed += Time.Delta)
        {
            // Runs from -1 to 1: a quarter of the way through it is -0.5.
            var progress = elapsed / duration * 2 - 1;
            var offset = new Vector3(Noise.Perlin(pathX.X * progress, pathX.Y * progress), Noise.Perlin(pathY.X * progress, pathY.Y * progress), 0);
            transform.LocalPosition = offset * magnitude;
            yield return null;
        }
        // Ends at the parent's origin, not at the earlier position, so the transform should rest
        // at zero.
        transform.LocalPosition = default;
    }

    static Vector2 GetRandomPointInCircle()
    {
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        // The square root spreads the points evenly over the disc; without it they would crowd the
        // centre.
        return new Vector2(cos, sin) * MathF.Sqrt(Random.Shared.NextSingle());
    }
}
