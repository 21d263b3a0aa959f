/*
 * Builds the filled bar once under a name tag and, with each Set, shows the player's health as a
 * share of the maximum.
 */
namespace Tamberlyn.Game;

/// <summary>The health bar under another player's name.</summary>
public sealed class PlayerHealthBar(Transform nameTag)
{
    readonly Image fill = Build(nameTag);

    /// <summary>
    /// Health becomes a float before the division, so 50 of 100 gives 0.5.
    /// </summary>
    public void Set(PlayerEntity player) => fill.FillAmount = (float)player.stateData.health / player.configData.maxHealth;

    static Image Build(Transform parent)
    {
        var track = Ui.Image(parent, null, Theme.Current.textDark, "HealthBar").Rect.Pin(new(0.5f, 0), new(0, -12), new(150, 14));
        var image = Ui.Image(track, null, Theme.Current.red, "Fill");
        image.Rect.Fill(3);
        image.Type = ImageType.Filled;
        return image;
    }
}
