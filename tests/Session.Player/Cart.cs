namespace Tamberlyn.Session.Player;

/// <summary>Something that anybody can take over.</summary>
public partial class Cart : NetworkBehaviour
{
    public int Handovers { get; private set; }

    [Networked]
    public partial int Load { get; set; }

    protected override void StateAuthorityChanged() => Handovers++;
}
