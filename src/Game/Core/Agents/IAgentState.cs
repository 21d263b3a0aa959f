namespace Tamberlyn.Game;

/// <summary>A behaviour state. One object serves all agents; everything that belongs to one of them is kept in the agent.</summary>
public interface IAgentState<in T> where T : Agent
{
    void OnEnter(T agent);

    /// <summary>Runs once per logic update.</summary>
    void OnStay(T agent);

    void OnExit(T agent);

    string GetName();
}
