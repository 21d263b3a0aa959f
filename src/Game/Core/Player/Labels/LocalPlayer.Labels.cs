namespace Tamberlyn.Game;

/// <summary>Switches the name tags of all players.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>Whether name tags are shown at all. Read from the local player, so that it also applies to those who join later.</summary>
    bool isAutoCheckVisibility = true;

    /// <summary>False while name tags and the health bars of creatures are switched off, and behind the text of the death screen.</summary>
    public static bool AreLabelsShown => Instance is { isAutoCheckVisibility: true, Entity.isNetDied: false };

    /// <summary>Switches all name tags off or on again.</summary>
    public void SetVisibilityNickLabel() => isAutoCheckVisibility = !isAutoCheckVisibility;
}
