using System.Runtime.InteropServices;

namespace Tamberlyn.Session.Player;

/// <summary>A test behaviour whose property is one word too large to be sent.</summary>
public partial class Billboard : NetworkBehaviour
{
    [Networked]
    public partial Pixels Image { get; set; }

    [StructLayout(LayoutKind.Sequential, Size = 1024)]
    public record struct Pixels(int First);
}
