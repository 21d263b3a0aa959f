namespace Tamberlyn.SoundMaker;

/// <summary>The music of the world and of the lobby.</summary>
static class Pieces
{
    public static readonly Recipe[] All =
    [
        Recipe.LoopAround("Music/morning_meadow", -25, MorningMeadow.Play),
        Recipe.LoopAround("Music/golden_hour", -25, GoldenHour.Play),
        Recipe.LoopAround("Music/lantern_light", -27, LanternLight.Play),
        Recipe.LoopAround("Music/deep_stone", -27, DeepStone.Play),
        Recipe.LoopAround("Music/home_fire", -25, HomeFire.Play),
    ];
}
