namespace Tamberlyn.Game;

/// <summary>Darkens a figure with the world's light where it stands, and keeps its shader in line with the shadow setting.</summary>
/// <param name="gain">Multiplies the light level.</param>
public sealed class AgentTint(Action<ModelLight> setLight, Action<Shader> setShader, float gain = 1)
{
    const float MinLight = 0.25f;

    /// <summary>The lamp light on a figure in the dark. The sky's colors are black at night, also in caves, and attackers must be seen.</summary>
    const float MinLampInTheDark = 0.18f;

    const float CreatureGain = 1.5f;
    const float RefreshSeconds = 1;

    Vector3Int litCell;
    float refreshTime;
    bool? hasShadows;
    bool isPortrait;

    /// <summary>Tints a creature's material color.</summary>
    public AgentTint(Drawable renderer)
        : this(light => TintColor(renderer.Material!, light), shader => renderer.Material!.Shader = shader, CreatureGain)
    {
    }

    /// <summary>Relights when the cell has changed, and once a second.</summary>
    public void Update(Vector3Int cell)
    {
        if (cell != litCell || Time.Now >= refreshTime)
            Relight(cell);
    }

    public void Relight(Vector3Int cell)
    {
        (litCell, refreshTime) = (cell, Time.Now + RefreshSeconds);
        var light = isPortrait ? new ModelLight(1) : ModelLight.At(cell, MinLight, ModelLight.MoonLight / gain, gain);
        setLight(light.Brightness > MinLight ? light : light with { Lamp = MathF.Max(light.Lamp, MinLampInTheDark) });
        ReloadShader();
    }

    /// <summary>Shows the figure without the light and fog of its place, for the death screen.</summary>
    public void SetPortrait(bool value)
    {
        (isPortrait, hasShadows) = (value, null);
        if (value)
            setShader(Shader.Find("Portrait"));
        Relight(litCell);
    }

    public void ReloadShader()
    {
        if (isPortrait || hasShadows == SettingsManager.IsShadowsEnabled)
            return;
        hasShadows = SettingsManager.IsShadowsEnabled;
        setShader((hasShadows.Value ? GameDataBase.Instance.entityShadowShader : GameDataBase.Instance.entityFogShader)!);
    }

    static void TintColor(Material material, ModelLight light)
    {
        material.Color = new Color(light.Brightness, light.Brightness, light.Brightness);
        material.SetFloat("_Lamp", light.Lamp);
    }
}
