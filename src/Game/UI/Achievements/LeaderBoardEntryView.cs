/*
 * Builds one leaderboard row from a score and the profile that belongs to it, placing each part
 * from the row's left or right edge; without a profile, the person sprite and an empty name take
 * their places.
 */
namespace Tamberlyn.Game;

/// <summary>A leaderboard row: rank, image, name and score.</summary>
static class LeaderBoardEntryView
{
    public static void Build(Transform list, LeaderboardScore score, UserProfile? user, bool isLocalUser)
    {
        var theme = Theme.Current;
        var row = Ui.SlicedImage(list, isLocalUser ? "slotSelected" : "textField", "Score").Rect.SetLayoutSize(height: 80);
        var rank = MenuFrame.AddCaption(row, theme.headingSize);
        (rank.Value, rank.Color) = ($"{score.Rank}", score.Rank <= 3 ? theme.gold : theme.textMuted);
        rank.Rect.Pin(new(0, 0.5f), new(16, 0), new(80, 56));
        Ui.Icon(row, user?.Image ?? theme.Sprite("person"), 48).Rect.Pin(new(0, 0.5f), new(108, 0), new(48));
        var name = MenuFrame.AddCaption(row, alignment: TextAnchor.MiddleLeft);
        (name.RichText, name.Value) = (false, user?.Name ?? "");
        // The name ends 280 from the right, which clears the score: 28 of margin and 240 of width
        // make 268.
        name.Rect.Fill(176, 12, 280, 12);
        var points = MenuFrame.AddCaption(row, theme.headingSize, TextAnchor.MiddleRight).Named("Points");
        points.Value = LocalizationManager.FormatNumber(score.Value);
        points.Rect.Pin(new(1, 0.5f), new(-28, 0), new(240, 56));
    }
}
