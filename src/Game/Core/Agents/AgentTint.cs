namespace Tamberlyn.Game;

/// <summary>Darkens a figure with the world's light where it stands, and keeps its shader in line with the shadow setting.</summary>
public sealed class AgentTint(params Drawable[] renderers)
{
    const float Gain = 1.5f;
    const float MinLight = 0.25f;

    /// <summary>Before the gain. It matches the moonlight that the terrain shader adds.</summary>
    const float MoonLight = 0.55f / Gain;

    const float RefreshSeconds = 1;

    Vector3Int litCell;
    float refreshTime;
    bool? hasShadows;

    /// <summary>Relights when the cell has changed, and once a second.</summary>
    public void Update(Vector3Int cell)
    {
        if (cell != litCell || Time.Now >= refreshTime)
            Relight(cell);
    }

    public void Relight(Vector3Int cell)
    {
        (litCell, refreshTime) = (cell, Time.Now + RefreshSeconds);
        var light = Math.Clamp(LightDayNight.GetMaxLight(cell, MoonLight) * Gain, MinLight, 1);
        foreach (var renderer in renderers)
            renderer.Material!.Color = new Color(light, light, light);
        ReloadShader();
    }

    public void ReloadShader()
    {
        if (hasShadows == SettingsManager.IsShadowsEnabled)
            return;
        hasShadows = SettingsManager.IsShadowsEnabled;
        foreach (var renderer in renderers)
            renderer.Material!.Shader = (hasShadows.Value ? GameDataBase.Instance.entityShadowShader : GameDataBase.Instance.entityFogShader)!;
    }
}
