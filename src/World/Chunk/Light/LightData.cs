namespace Tamberlyn.World;

/// <summary>Settings for light propagation and the brightness of each light level.</summary>
public sealed partial class LightData : EngineObject
{
    public float defaultEnvSideLight;

    // Shading of structures that are drawn outside the world.
    public float softLightValue = 0.127f;
    public float hardLightValue = 0.167f;

    // Darkening of a face, by its direction.
    public float sideLight_Left = 0.1f;
    public float sideLight_Right = 0.1f;
    public float sideLight_Back = 0.2f;
    public float sideLight_Forward = 0.2f;
    public float sideLight_Bottom = 0.3f;
    public float sideLight_Top = 0.3f;

    /// <summary>Levels lost per cell. Light removal assumes 1.</summary>
    public byte sideBlockAbsorbtion = 1;
    public float ambienceLevel1 = 0.2f;
    public float ambienceLevel2 = 0.35f;
    public float ambienceLevel3 = 0.5f;

    /// <summary>Brightness of the 16 light levels at each ambient occlusion level 0 to 3: 64 values.</summary>
    public float[] lightValues = CreateLightValues();

    public float GetSideLight(Face.BlockSide side) => side switch
    {
        Face.BlockSide.Left => sideLight_Left,
        Face.BlockSide.Right => sideLight_Right,
        Face.BlockSide.Bottom => sideLight_Bottom,
        Face.BlockSide.Top => sideLight_Top,
        Face.BlockSide.Back => sideLight_Back,
        _ => sideLight_Forward,
    };

    /// <summary>Each level is 20% darker than the one above, with a minimum so that nothing is pure black.</summary>
    static float[] CreateLightValues()
    {
        ReadOnlySpan<float> occlusionFactors = [1, 0.82f, 0.66f, 0.52f];
        var values = new float[16 * occlusionFactors.Length];
        for (var i = 0; i < values.Length; i++)
            values[i] = Math.Max(MathF.Pow(0.8f, 15 - i % 16), 0.04f) * occlusionFactors[i / 16];
        return values;
    }
}
