namespace Tamberlyn.Game;

/// <summary>The light on a figure or a held thing.</summary>
/// <param name="Brightness">The greater of sunlight and block light. It scales the sky's colors, which are dark and blue at night.</param>
/// <param name="Lamp">The block light alone. It adds the warm color that torches and lamps give the terrain.</param>
public readonly record struct ModelLight(float Brightness, float Lamp = 0)
{
    /// <summary>The brightness under the open night sky. It matches the moonlight that the terrain shader adds.</summary>
    public const float MoonLight = 0.45f;

    const float MinVisibleChange = 1 / 128f;

    public static ModelLight At(Vector3Int cell, float minBrightness, float minSunIntensity, float gain = 1) =>
        new(Math.Clamp(LightDayNight.GetMaxLight(cell, minSunIntensity) * gain, minBrightness, 1), LightDayNight.GetLampLight(cell));

    public bool IsVisiblyDifferent(ModelLight other) =>
        MathF.Abs(Brightness - other.Brightness) >= MinVisibleChange || MathF.Abs(Lamp - other.Lamp) >= MinVisibleChange;

    public void ApplyTo(Material material)
    {
        material.SetFloat("_Light", Brightness);
        material.SetFloat("_Lamp", Lamp);
    }
}
