/*
 * Lists the pieces, each with its output name, its loudness and the Play method that writes it.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>The music of the world and of the lobby.</summary>
static class Pieces
{
    /// <summary>
    /// Play is handed over without being called; a new piece needs an entry here.
    /// </summary>
    public static readonly Recipe[] All =
    [
        Recipe.Piece("Music/morning_meadow", -25, MorningMeadow.Play),
        Recipe.Piece("Music/long_road", -25, LongRoad.Play),
        Recipe.Piece("Music/first_snow", -26, FirstSnow.Play),
        Recipe.Piece("Music/golden_hour", -25, GoldenHour.Play),
        Recipe.Piece("Music/lantern_light", -27, LanternLight.Play),
        Recipe.Piece("Music/deep_stone", -27, DeepStone.Play),
        Recipe.Piece("Music/home_fire", -25, HomeFire.Play),
    ];
}
