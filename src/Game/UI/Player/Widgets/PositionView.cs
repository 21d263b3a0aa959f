/*
 * Shows the local player's rounded position as text, with one builder for the map and one for the
 * key-driven read-out. Both go through Build, which stores the label, text format and rounding
 * function that OnLateFrame then uses.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>A read-out of the local player's position in whole blocks.</summary>
public sealed class PositionView : Component
{
    Text positionText = null!;
    string format = "";
    Func<Vector3, Vector3> round = null!;
    /// <summary>
    /// Null until the first text is written, so that even a position of (0, 0, 0) gets drawn.
    /// </summary>
    Vector3? shown;

    /// <summary>The read-out under the mini map.</summary>
    public static PositionView BuildForMap(Transform parent) => Build(parent, "MapPosition", "{0:N0}, {1:N0}, {2:N0}", static position => Vector3.Round(position, MidpointRounding.AwayFromZero));

    /// <summary>The read-out that a key switches on.</summary>
    public static PositionView BuildForKey(Transform parent) => Build(parent, "PlayerPosition", "({0}, {1}, {2})", static position => Vector3.Truncate(position + new Vector3(0.5f)));

    protected override void OnLateFrame()
    {
        // Compares rounded positions, so movement that leaves them unchanged formats no text.
        // Without a player the last text stays.
        if (PlayerEntity.Instance is not { } player || round(player.Transform.Position) is var position && position == shown)
            return;
        shown = position;
        positionText.Value = string.Format(CultureInfo.InvariantCulture, format, (int)position.X, (int)position.Y, (int)position.Z);
    }

    static PositionView Build(Transform parent, string name, string format, Func<Vector3, Vector3> round)
    {
        var label = HudStyle.Label(parent).Named(name);
        var view = label.SceneObject.Add<PositionView>();
        (view.positionText, view.format, view.round) = (label, format, round);
        return view;
    }
}
