namespace Tamberlyn.Game;

/// <summary>The saved lists of <see cref="PlayerSocialManager"/>. Field names and order are part of the file format.</summary>
[Serializable]
public sealed class SocialSave
{
    public string[]? friendsSave;
    public string[]? friendRequestsSave;
    public string[]? blockedSave;
    public string[]? delFriendSave;
    public string[]? addFriendSave;
    public string[]? sentRequestsSave;
}
