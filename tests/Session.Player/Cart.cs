namespace Tamberlyn.Session.Player;

/// <summary>A test behaviour that counts changes of state authority.</summary>
public partial class Cart : NetworkBehaviour
{
    public int AuthorityChanges { get; private set; }

    [Networked]
    public partial int Load { get; set; }

    public bool IsLocked { get; set; }

    protected internal override bool AllowsClaimBy(PlayerRef player) => !IsLocked;

    protected override void StateAuthorityChanged() => AuthorityChanges++;
}
