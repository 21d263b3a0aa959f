/*
 * Shows a player's nickname and level above a health bar. Build puts this component on the same
 * root as the billboard and the fader, so deactivating that object hides the whole tag. Set then
 * refreshes the tag from the player and rewrites the text only when it differs.
 */
namespace Tamberlyn.Game;

/// <summary>The name tag over a player.</summary>
public sealed class PlayerNick : Component
{
    Text label = null!;
    (string Nickname, int Level) shown;

    PlayerHealthBar healthBar = null!;

    public string Text => label.Value;

    public static PlayerNick Build(Transform parent)
    {
        var label = BuildLabel(parent, 1.9f, out var fader);
        var nick = fader.SceneObject.Add<PlayerNick>();
        (nick.label, nick.healthBar) = (label, new PlayerHealthBar((RectTransform)fader.Transform));
        return nick;
    }

    /// <summary>A hidden name tag at that height, without a health bar. The fader is on its root.</summary>
    public static Text BuildLabel(Transform parent, float height, out PlayerLabel fader)
    {
        var rect = Billboard.Build("NameTag", parent, height, new(1200, 60));
        var label = Ui.Label(rect, size: 42, alignment: TextAnchor.MiddleCenter);
        (label.RichText, label.Bold, label.OutlineWidth, label.OutlineColor) = (false, true, 4, Theme.Current.textDark);
        label.Rect.Fill();
        fader = rect.SceneObject.Add<PlayerLabel>();
        return label;
    }

    public void Set(PlayerEntity player)
    {
        // Comes before the early return, because health changes while name and level stay the
        // same.
        healthBar.Set(player);
        if (shown == (player.Nickname, player.GetLevel()))
            return;
        shown = (player.Nickname, player.GetLevel());
        // The nickname is isolated so that its writing direction can't reorder the level in
        // brackets.
        label.Value = $"{ForeignText.Isolate(shown.Nickname)} ({shown.Level})";
    }
}
