using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Tells which address friends enter to join a world that is hosted on this machine.</summary>
static class HostAddressHint
{
    /// <summary>Hides the label if the port is null or this machine has no network.</summary>
    public static void Show(Text label, int? port)
    {
        var address = port is null ? null : ServerAddress.FindLocal();
        label.SceneObject.SetActive(address is not null);
        label.Localize(texts => string.Format(texts.hostAddressHint, $"{address}:{port}", port));
    }
}
