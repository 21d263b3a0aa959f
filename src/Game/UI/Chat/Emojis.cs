namespace Tamberlyn.Game;

/// <summary>The emoji sprites. A message refers to one by its index, in a sprite tag.</summary>
static class Emojis
{
    public static int Count => GameDataBase.Instance.emojis.Length;

    /// <summary>Null for an unknown index, which a player can type.</summary>
    public static Sprite? Get(int index) => GameDataBase.Instance.emojis.ElementAtOrDefault(index);

    public static string GetTag(int index) => $"<sprite={index}>";
}
