namespace Tamberlyn.Common;

public static partial class PlayerPrefs
{
    /// <summary>Closes the store, so that the next access reloads the file.</summary>
    internal static void Close() => openStore = null;
}
