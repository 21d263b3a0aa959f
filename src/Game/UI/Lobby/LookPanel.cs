/*
 * Builds a panel with an animated preview of the player and a drop-down each for skin, eyes, hair
 * and hair color. Build resets the global lighting, creates the preview and hands it to each
 * AddChoice call, whose listener saves the chosen product as equipped and shows it on the model.
 * The choice itself lives in the player's save, not here.
 */
namespace Tamberlyn.Game;

/// <summary>The lobby's preview of the player, with a choice among the body parts that are free.</summary>
static class LookPanel
{
    const float Width = 280;

    public static void Build(Transform parent)
    {
        ResetLighting();
        var panel = Ui.Panel(parent, nameof(LookPanel));
        panel.Rect.Pin(new(0, 0.5f), new(12, -90), new(Width, 590));
        var column = Ui.Column(panel.Transform, spacing: 8, padding: 12);
        column.Rect.Fill();
        // The column's padding of 12 on both sides leaves 280 - 24 = 256 for the preview.
        var preview = PlayerEntityPreview.Build(column.Transform, Width - 24);
        preview.PlayAnimation(PlayerEntity.HelloState);
        AddChoice(column.Transform, preview, "LookSkin", PlayerSaveUtil.CURRENT_SKIN_TEXTURE);
        AddChoice(column.Transform, preview, "LookEyes", PlayerSaveUtil.CURRENT_EYES_TEXTURE);
        AddChoice(column.Transform, preview, "LookHair", PlayerSaveUtil.CURRENT_HAIR_TEXTURE);
        AddChoice(column.Transform, preview, "LookHairColor", PlayerSaveUtil.CURRENT_HAIR_COLOR);
    }

    /// <summary>The last world leaves its light and fog behind, which may be those of midnight or of lava.</summary>
    static void ResetLighting()
    {
        RenderSettings.SunDirection = Vector3.Normalize(new(0.3f, 0.5f, -0.8f));
        (RenderSettings.SunColor, RenderSettings.AmbientColor) = (new(1.15f, 1.12f, 1.05f), new(0.8f, 0.85f, 0.95f));
        ShaderGlobals.SetFloat("_Fog", 1000);
    }

    static void AddChoice(Transform parent, PlayerEntityPreview preview, string name, string key)
    {
        // An equipped product stays in the list even if it has a price, or the drop-down could not
        // show the current choice. The captions and the listener both use positions in this
        // filtered list.
        var products = PlayerSaveUtil.GetProducts(key).FindAll(static product => product.currency.amount == 0 || PlayerSaveUtil.IsEquippedItem(product));
        var dropdown = GameUi.Dropdown(parent, name, _ => [.. products.Select(static product => product.title.Get())]);
        // FindIndex gives -1 when no listed product is equipped, and the first entry is shown
        // instead.
        dropdown.SetSilently(Math.Max(products.FindIndex(PlayerSaveUtil.IsEquippedItem), 0));
        dropdown.OnValueChanged.AddListener(index =>
        {
            PlayerSaveUtil.SetEquippedItem(products[index]);
            preview.PreviewRenderedModel(products[index]);
        });
    }
}
