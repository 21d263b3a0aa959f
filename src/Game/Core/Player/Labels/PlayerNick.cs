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
        var rect = Billboard.Build("NameTag", parent, 1.9f, new(1200, 60));
        var nick = rect.SceneObject.Add<PlayerNick>();
        var label = nick.label = Ui.Label(rect, size: 42, alignment: TextAnchor.MiddleCenter);
        (label.RichText, label.Bold, label.OutlineWidth, label.OutlineColor) = (false, true, 4, Theme.Current.textDark);
        label.Rect.Fill();
        nick.healthBar = new PlayerHealthBar(rect);
        rect.SceneObject.Add<PlayerLabel>();
        return nick;
    }

    public void Set(PlayerEntity player)
    {
        healthBar.Set(player);
        if (shown == (player.Nickname, player.GetLevel()))
            return;
        shown = (player.Nickname, player.GetLevel());
        label.Value = $"{shown.Nickname} ({shown.Level})";
    }
}
