namespace Tamberlyn.Game;

public sealed partial class QuestSystem
{
    /// <summary>Shows the first quest in the message before the chain starts.</summary>
    public void UpdateLocaleTutorial() => Hub?.questMessageView.SetMessage(QuestDatabase.questDb[0], 0);
}
