/*
 * Gathers the model's materials once, then recolors them on Update, which the drop calls every
 * frame; a timer and the last light shown skip needless work.
 */
namespace Tamberlyn.Game;

/// <summary>Tints the model of a dropped item with the light of its cell.</summary>
sealed class ItemEntity
{
    /// <summary>Seconds between light lookups.</summary>
    const float RelightInterval = 0.1f;

    readonly Material[] materials;
    float _updateColorTimer;
    ModelLight? shownLight;

    public ItemEntity(SceneObject model)
    {
        materials = [.. model.GetAllInChildren<MeshRenderer>().SelectMany(static renderer => renderer.Materials).OfType<Material>()];
        UpdateShader();
    }

    public void UpdateShader() => Array.ForEach(materials, BlockEntity.UpdateShader3D);

    /// <param name="bottom">The drop's position.</param>
    public void Update(Vector3 bottom)
    {
        // Until the game is ready the timer stays unset, so the first call afterwards looks up at
        // once.
        if (Time.Now < _updateColorTimer || !WorldEntity.IsGameReady)
            return;
        _updateColorTimer = Time.Now + RelightInterval;
        // A drop resting at Y 9.5 is sampled at 10, the middle of its cell, not on the boundary.
        var light = ModelLight.At(Vector3Int.CellOf(bottom + Vector3.UnitY / 2), minBrightness: 0, ModelLight.MoonLight);
        if (light == shownLight)
            return;
        shownLight = light;
        foreach (var material in materials)
            light.ApplyTo(material);
    }
}
