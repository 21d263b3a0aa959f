namespace Tamberlyn.Session;

/// <summary>What somebody who knocks wants.</summary>
/// <param name="Players">Whom a player who restores or re-enters a session names: the player itself, then those who are still to come.</param>
sealed record Wish(MessageKind Kind, SessionInfo Session, byte[] Salt, uint Fingerprint, List<Pass> Players);

/// <summary>A player's number with its ticket or its seal.</summary>
readonly record struct Pass(int Player, byte[] Proof);
