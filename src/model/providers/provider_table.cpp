/*
 * Describes each online provider and hands the descriptions out as one constant list. The first
 * call of all() runs table(), which asks mayGeminiLogRequests() for the one value that depends on
 * the computer; the rest is written out here. That question goes to livesInProtectedRegion() in
 * the catalogue, which in turn takes its entries from all(), so the two depend on each other, but
 * the region check never reads the list and no call goes round in a circle. A provider takes part
 * in a lane only when laneOrder() names it too, so a new entry needs both places.
 */
#include <QLocale>
#include <QTimeZone>

#include "base/text.h"
#include "model/providers/provider_catalog.h"

namespace vebo::ProviderCatalog {

/// Free requests train the models of this provider, except where the law forbids it.
static bool mayGeminiLogRequests() {
    // The negation turns a protected home into false, meaning that requests are not kept. With an
    // Italian locale and the time zone Europe/Rome both regions are "IT", so the result is false.
    // With a United States locale in the same time zone the regions disagree and the result is
    // true. An unknown region also ends in true, which is the careful side: an entry that may log
    // gets nothing private. The system's locale is read here and not the application's default
    // one, so choosing another default locale within the program doesn't change the outcome.
    return !livesInProtectedRegion(QLocale::system(), QTimeZone::systemTimeZoneId());
}

// Builds the whole list anew at each call; all() calls it once and keeps the result. Entries name
// their fields, and C++ demands that these names follow the order of declaration in ProviderEntry,
// so moving a field there means moving it in the entries as well. A field left out keeps its
// default: login for the setup, true for mayLogRequests, the list of models for the key check, no
// account and zero daily tokens. The default for logging is the strict one, so a new provider is
// treated as one that may keep requests until its entry says otherwise.
static QList<ProviderEntry> table() {
    // Shared by the vision, think and longText lanes of Gemini; the quick lane has its own
    // patterns for the lighter models. The order matters, because the best comes first: a numbered
    // model such as "gemini-2.5-flash", where the star stands for "2.5", is preferred to the
    // "latest" name. That name is also the fallback, so there is still a model to ask for when the
    // provider's list has neither. Each lane gets a copy of this value, so the entries don't
    // depend on the local variable once the function has returned.
    const LaneModels geminiFlash{{"gemini-*-flash", "gemini-flash-latest"}, "gemini-flash-latest"};
    // For the think and longText lanes of Cloudflare. The only pattern has no star and equals the
    // fallback, so both lanes ask for this very model whether or not the provider's list contains
    // it. To move to another model, change both strings together: with only the pattern changed, a
    // list without the new model would lead back to the old one. The quick and vision lanes name
    // their own models in the entry.
    const LaneModels cloudflareLarge{{"@cf/openai/gpt-oss-120b"}, "@cf/openai/gpt-oss-120b"};
    // For the quick, think and longText lanes of Z.ai. The star takes the place of the version, so
    // "glm-4.7-flash" fits with "4.7", and a later version fits without a change here. The
    // fallback has no star because it is used as the name of a model and not compared with a list.
    // Pictures need another pattern, with a "v" before "-flash", which stands in the entry's
    // vision lane and has its own fallback, "glm-4.6v-flash".
    const LaneModels glmFlash{{"glm-*-flash"}, "glm-4.7-flash"};

    // The position in this list decides neither the order of asking, which laneOrder() gives, nor
    // that of setupOrder(). Lanes left out are not served: Groq has no longText here and is
    // missing from that lane's order too. Only Cloudflare has "{account}" in its address, and so
    // sets needsAccount. No baseURL ends in a slash, while the paths of key checks begin with one.
    // Some key patterns join two forms with a bar, so anchors around them need a group. A match
    // doesn't prove whose key it is: "gsk_" with 40 letters also fits Lightning's pattern of 30 or
    // more characters.
    return {
        {
            .id = "gemini",
            .name = "Google Gemini",
            .baseURL = "https://generativelanguage.googleapis.com/v1beta/openai",
            .signupURL = "https://aistudio.google.com/apikey",
            .steps = {"Accedi con Google, accetta i termini e premi «Create API key» (o copia "
                      "quella già creata).",
                      "Sign in with Google, accept the terms and press “Create API key” (or copy "
                      "the one already made)."},
            .lanes = {{Lane::quick,
                       {{"gemini-*-flash-lite", "gemini-flash-lite-latest"},
                        "gemini-flash-lite-latest"}},
                      {Lane::vision, geminiFlash},
                      {Lane::think, geminiFlash},
                      {Lane::longText, geminiFlash}},
            .limits = {"Gratis su Flash e Flash-Lite, limiti giornalieri per progetto",
                       "Free on Flash and Flash-Lite, daily per-project limits"},
            .notice = {"Nell'UE, nel Regno Unito e in Svizzera valgono i termini a pagamento: "
                       "niente addestramento. Altrove Google può usare le richieste gratuite.",
                       "In the EU, UK and Switzerland the paid terms apply: no training. "
                       "Elsewhere Google may use free requests."},
            .order = 1,
            .mayLogRequests = mayGeminiLogRequests(),
            .keyPattern = R"(AIza[0-9A-Za-z_\-]{35}|AQ\.[0-9A-Za-z_.\-]{20,})",
            .dailyTokens = 1'000'000,
            .keyHint = "AIza…",
        },
        {
            .id = "groq",
            .name = "Groq",
            .baseURL = "https://api.groq.com/openai/v1",
            .signupURL = "https://console.groq.com/keys",
            .steps = {"Accedi con Google o GitHub e premi «Create API Key».",
                      "Sign in with Google or GitHub and press “Create API Key”."},
            .lanes = {{Lane::quick,
                       {{"openai/gpt-oss-20b", "qwen/qwen3*", "llama-3.1-8b-instant",
                         "openai/gpt-oss-120b"},
                        "openai/gpt-oss-20b"}},
                      {Lane::vision, {{"qwen/qwen3*", "*qwen3*"}, "qwen/qwen3.8-27b"}},
                      {Lane::think,
                       {{"openai/gpt-oss-120b", "qwen/qwen3*"}, "openai/gpt-oss-120b"}}},
            .limits = {"200.000 token al giorno per modello, 30 al minuto",
                       "200,000 tokens a day per model, 30 a minute"},
            .notice = {"Groq non addestra sulle richieste e non le conserva.",
                       "Groq doesn't train on or keep requests."},
            .order = 2,
            .mayLogRequests = false,
            .keyPattern = "gsk_[0-9A-Za-z]{40,}",
            .dailyTokens = 800'000,
            .quota = {.tokensPerModelPerDay = 200'000},
            .keyHint = "gsk_…",
        },
        {
            .id = "cloudflare",
            .name = "Cloudflare Workers AI",
            .baseURL = "https://api.cloudflare.com/client/v4/accounts/{account}/ai/v1",
            .signupURL = "https://dash.cloudflare.com/?to=/:account/ai/workers-ai",
            .steps = {"Accedi (o crea un account gratuito), apri «Use REST API»: copia l'«Account "
                      "ID», poi premi «Create a Workers AI API Token» e copia il token. L'ordine "
                      "non conta.",
                      "Sign in (or create a free account), open “Use REST API”: copy the “Account "
                      "ID”, then press “Create a Workers AI API Token” and copy the token. Any "
                      "order."},
            .lanes = {{Lane::quick,
                       {{"@cf/openai/gpt-oss-20b", "@cf/meta/llama-3.1-8b-instruct-fp8-fast"},
                        "@cf/meta/llama-3.1-8b-instruct-fp8-fast"}},
                      {Lane::vision,
                       {{"@cf/meta/llama-4-scout*", "@cf/google/gemma-4*"},
                        "@cf/meta/llama-4-scout-17b-16e-instruct"}},
                      {Lane::think, cloudflareLarge},
                      {Lane::longText, cloudflareLarge}},
            .limits = {"10.000 «neuroni» al giorno, senza carta",
                       "10,000 “neurons” a day, no card"},
            .notice = {"Cloudflare non usa le richieste per addestrare i modelli.",
                       "Cloudflare doesn't train on requests."},
            .order = 3,
            .needsAccount = true,
            .setup = SetupEase::account,
            .mayLogRequests = false,
            .keyPattern = R"([0-9A-Za-z_\-]{40}|cf[ua]t_[0-9A-Za-z_\-]{40,})",
            .dailyTokens = 400'000,
            .keyHint = "abc…xyz (40)",
        },
        {
            .id = "zai",
            .name = "Z.ai (GLM)",
            .baseURL = "https://api.z.ai/api/paas/v4",
            .signupURL = "https://z.ai/manage-apikey/apikey-list",
            .steps = {"Accedi e premi «Create a new API key».",
                      "Sign in and press “Create a new API key”."},
            .lanes = {{Lane::quick, glmFlash},
                      {Lane::vision, {{"glm-*v-flash"}, "glm-4.6v-flash"}},
                      {Lane::think, glmFlash},
                      {Lane::longText, glmFlash}},
            .limits = {"Modelli Flash gratuiti, una richiesta alla volta",
                       "Free Flash models, one request at a time"},
            .notice = {"Le richieste non vengono conservate; sono elaborate a Singapore.",
                       "Requests aren't stored; they're processed in Singapore."},
            .order = 5,
            .mayLogRequests = false,
            .keyPattern = R"([0-9a-f]{32}\.[0-9A-Za-z]{16})",
            .dailyTokens = 700'000,
            .keyCheck = {KeyCheck::Kind::chat},
            .keyHint = "abc….xyz",
        },
        {
            .id = "openrouter",
            .name = "OpenRouter",
            .baseURL = "https://openrouter.ai/api/v1",
            .signupURL = "https://openrouter.ai/settings/keys",
            .steps = {"Accedi con Google o GitHub, premi «Create Key» e copia la chiave.",
                      "Sign in with Google or GitHub, press “Create Key” and copy the key."},
            .lanes = {{Lane::quick,
                       {{"openai/gpt-oss-20b:free", "*:free"}, "openai/gpt-oss-20b:free"}},
                      {Lane::vision,
                       {{"google/gemma-4*:free", "qwen/qwen3*:free", "*vl*:free"},
                        "google/gemma-4-31b-it:free"}},
                      {Lane::think,
                       {{"*nemotron*super*:free", "openai/gpt-oss-120b:free", "qwen/qwen3*:free"},
                        "openai/gpt-oss-120b:free"}},
                      {Lane::longText,
                       {{"*nemotron*ultra*:free", "*nemotron*:free", "openai/gpt-oss-120b:free"},
                        "openai/gpt-oss-120b:free"}}},
            .limits = {"Modelli «:free»: 50 al giorno (1.000 dopo una ricarica unica di 10 $)",
                       "“:free” models: 50 a day (1,000 after a one-time $10 top-up)"},
            .notice = {"I fornitori dei modelli gratuiti possono registrare le richieste.",
                       "Free model providers may log requests."},
            .order = 6,
            .keyPattern = "sk-or-v1-[0-9a-f]{64}",
            .dailyTokens = 200'000,
            .quota = {.requestsPerDay = 50},
            .keyCheck = {KeyCheck::Kind::path, "/key"},
            .keyHint = "sk-or-v1-…",
        },
        {
            .id = "vercel",
            .name = "Vercel AI Gateway",
            .baseURL = "https://ai-gateway.vercel.sh/v1",
            .signupURL = "https://vercel.com/d?to=%2F%5Bteam%5D%2F~%2Fai%2Fapi-keys",
            .steps = {"Accedi a Vercel, apri AI Gateway → API Keys e premi «Create Key».",
                      "Sign in to Vercel, open AI Gateway → API Keys and press “Create Key”."},
            .lanes = {{Lane::quick,
                       {{"openai/gpt-oss-20b", "google/gemini-*-flash-lite"},
                        "openai/gpt-oss-20b"}},
                      {Lane::vision,
                       {{"google/gemini-*-flash", "google/gemma-4*"}, "google/gemini-2.5-flash"}},
                      {Lane::think, {{"openai/gpt-oss-120b"}, "openai/gpt-oss-120b"}},
                      {Lane::longText, {{"google/gemini-*-flash"}, "google/gemini-2.5-flash"}}},
            .limits = {"Credito mensile incluso (finisce se compri crediti)",
                       "Monthly included credit (ends if you buy credits)"},
            .notice = {"Le richieste passano ai fornitori dei modelli scelti, che possono "
                       "registrarle: Vebo non gli manda lo schermo, il testo selezionato né i "
                       "documenti.",
                       "Requests go on to the chosen models' providers, who may log them: Vebo "
                       "never sends it your screen, selected text or documents."},
            .order = 7,
            .keyPattern = "vck_[0-9A-Za-z]{20,}",
            .dailyTokens = 300'000,
            .keyCheck = {KeyCheck::Kind::path, "/credits"},
            .keyHint = "vck_…",
        },
        {
            .id = "ollamacloud",
            .name = "Ollama Cloud",
            .baseURL = "https://ollama.com/v1",
            .signupURL = "https://ollama.com/settings/keys",
            .steps = {"Accedi su ollama.com e premi «Add API Key».",
                      "Sign in at ollama.com and press “Add API Key”."},
            .lanes = {{Lane::vision, {{"qwen3-vl*", "gemma*"}, "qwen3-vl:235b"}},
                      {Lane::think, {{"gpt-oss:120b*", "qwen3*"}, "gpt-oss:120b"}},
                      {Lane::longText, {{"gpt-oss:120b*"}, "gpt-oss:120b"}}},
            .limits = {"Crediti iniziali, una richiesta alla volta",
                       "Starter credits, one request at a time"},
            .notice = {"Ollama non addestra sulle richieste.", "Ollama doesn't train on requests."},
            .order = 8,
            .mayLogRequests = false,
            .keyPattern = R"([0-9a-f]{32}\.[0-9A-Za-z_\-]{20,})",
            .dailyTokens = 100'000,
            .keyCheck = {KeyCheck::Kind::chat},
            .keyHint = "abc…xyz",
        },
        {
            .id = "ovh",
            .name = "OVHcloud AI Endpoints",
            .baseURL = "https://oai.endpoints.kepler.ai.cloud.ovh.net/v1",
            .signupURL = "https://endpoints.ai.cloud.ovh.net",
            .steps = {"Niente da fare: funziona senza chiave (2 richieste al minuto per modello).",
                      "Nothing to do: it works without a key (2 requests a minute per model)."},
            .lanes = {{Lane::quick,
                       {{"Mistral-Small-3.2*", "gpt-oss-20b", "Qwen3.6-27B", "Meta-Llama-3_3-70B*"},
                        "Mistral-Small-3.2-24B-Instruct-2506"}},
                      {Lane::vision,
                       {{"Qwen2.5-VL*", "Mistral-Small-3.2*"}, "Qwen2.5-VL-72B-Instruct"}},
                      {Lane::think,
                       {{"Qwen3.5-397B*", "gpt-oss-120b", "Qwen3.8-27B"}, "gpt-oss-120b"}},
                      {Lane::longText, {{"gpt-oss-120b", "Qwen3.5-397B*"}, "gpt-oss-120b"}}},
            .limits = {"Senza chiave: 2 richieste al minuto per modello",
                       "No key: 2 requests a minute per model"},
            .notice = {"Server in Europa; OVHcloud non usa le richieste per addestrare i modelli.",
                       "Servers in Europe; OVHcloud doesn't train on requests."},
            .order = 1,
            .setup = SetupEase::keyless,
            .mayLogRequests = false,
            .dailyTokens = 150'000,
        },
        {
            .id = "kilo",
            .name = "Kilo Gateway",
            .baseURL = "https://api.kilo.ai/api/gateway",
            .signupURL = "https://kilo.ai/docs/gateway",
            .steps = {"Niente da fare: i modelli gratuiti funzionano senza chiave (200 richieste "
                      "l'ora).",
                      "Nothing to do: the free models work without a key (200 requests an hour)."},
            .lanes = {{Lane::quick,
                       {{"nvidia/nemotron-3.5-lightning:free", "inclusionai/ling-3.0-flash*:free",
                         "poolside/laguna-xs*:free"},
                        "nvidia/nemotron-3.5-lightning:free"}},
                      {Lane::think,
                       {{"nvidia/nemotron-3-ultra*:free", "qwen/qwen3*:free",
                         "poolside/laguna-s*:free"},
                        "nvidia/nemotron-3-ultra-550b-a55b:free"}}},
            .limits = {"Senza chiave: 200 richieste l'ora", "No key: 200 requests an hour"},
            .notice = {"I modelli gratuiti possono registrare le richieste: Vebo gli manda la tua "
                       "richiesta, gli ultimi turni, i fatti ricordati e una breve riga di "
                       "contesto (app in primo piano, lavori in corso, nomi dei progetti), mai il "
                       "testo selezionato, i documenti o lo schermo.",
                       "Free models may log requests: Vebo sends them your request, recent turns, "
                       "remembered facts and a short context line (front app, running jobs, "
                       "project names), never selected text, documents or the screen."},
            .order = 2,
            .setup = SetupEase::keyless,
            .dailyTokens = 1'000'000,
        },
        {
            .id = "nararouter",
            .name = "NaraRouter",
            .baseURL = "https://router.bynara.id/v1",
            .signupURL = "https://router.bynara.id",
            .steps = {"Accedi con Google, apri «API keys» e crea una chiave (si vede una volta "
                      "sola: copiala subito). Il piano gratuito chiede anche di unirti al loro "
                      "gruppo Telegram e collegarlo in «Settings»: quando l'hai fatto la collego "
                      "da solo.",
                      "Sign in with Google, open “API keys” and create a key (shown once: copy it "
                      "right away). The free plan also asks you to join their Telegram group and "
                      "link it in “Settings”: once you have, I connect it myself."},
            .lanes = {{Lane::quick,
                       {{"nemotron-3.5-lightning-free", "agnes-3-flash", "agnes-2.5-flash"},
                        "nemotron-3.5-lightning-free"}},
                      {Lane::think,
                       {{"nemotron-3-ultra-free", "nemotron-3-super-free", "longcat-2.5"},
                        "nemotron-3-ultra-free"}}},
            .limits = {"7 milioni di token al giorno, 15 al minuto",
                       "7 million tokens a day, 15 a minute"},
            .notice = {"Piccolo rivenditore indonesiano: dice di non conservare i dati, le quote "
                       "possono cambiare. Vebo non gli manda lo schermo, il testo selezionato né "
                       "i documenti.",
                       "A small Indonesian reseller: it says it keeps no data, quotas may change. "
                       "Vebo never sends it your screen, selected text or documents."},
            .order = 9,
            .setup = SetupEase::account,
            .keyPattern = R"([a-z]{2}-[a-z]{3}-[0-9A-Za-z_\-]{16,})",
            .dailyTokens = 7'000'000,
            .quota = {.tokensPerDay = 7'000'000},
            .keyHint = "sk-…",
            .accountSteps = {{.title = {"Unisciti al canale Telegram", "Join the Telegram channel"},
                              .url = "https://t.me/bynara_ai",
                              .symbol = "paperplane.fill"},
                             {.title = {"Collega Telegram", "Link Telegram"},
                              .url = "https://router.bynara.id/settings",
                              .symbol = "link",
                              .guide =
                                  Text{"collegare il mio account Telegram nelle impostazioni di "
                                       "NaraRouter (Settings), dopo essermi unito al canale "
                                       "Telegram bynara_ai",
                                       "link my Telegram account in NaraRouter's Settings, after "
                                       "joining the bynara_ai Telegram channel"}}},
        },
        {
            .id = "requesty",
            .name = "Requesty",
            .baseURL = "https://router.requesty.ai/v1",
            .signupURL = "https://app.requesty.ai/api-keys",
            .steps = {"Registrati, apri «API Keys» e crea una chiave.",
                      "Sign up, open “API Keys” and create a key."},
            .lanes =
                {{Lane::quick,
                  {{"nvidia/nemotron-3.5-lightning*", "poolside/laguna-xs*", "google/gemma-4*"},
                   "nvidia/nemotron-3.5-lightning-30b-a3b"}},
                 {Lane::think,
                  {{"nvidia/nemotron-3-ultra*", "nvidia/nemotron-3-super*", "poolside/laguna-m*"},
                   "nvidia/nemotron-3-ultra-550b-a55b"}}},
            .limits = {"200 richieste al giorno sui modelli gratuiti",
                       "200 requests a day on free models"},
            .notice = {"Requesty non addestra sui dati; i fornitori dei modelli gratuiti non sono "
                       "verificati. Vebo non gli manda lo schermo, il testo selezionato né i "
                       "documenti.",
                       "Requesty doesn't train on data; the free models' hosts aren't verified. "
                       "Vebo never sends it your screen, selected text or documents."},
            .order = 10,
            .keyPattern = R"([A-Za-z0-9._\-]{60,}|rqsty-sk-[A-Za-z0-9+/_\-]{20,}={0,2})",
            .dailyTokens = 200'000,
            .quota = {.requestsPerDay = 200},
            .keyCheck = {KeyCheck::Kind::chat},
            .keyHint = "abc…xyz",
        },
        {
            .id = "lightning",
            .name = "Lightning AI",
            .baseURL = "https://lightning.ai/api/v1",
            .signupURL = "https://lightning.ai/sign-up",
            .steps = {"Registrati (email, Google o GitHub) e verifica il numero di telefono quando "
                      "lo chiede: sblocca i crediti gratuiti. Poi tocca la tua foto → Global "
                      "Settings → Keys e copia la API key.",
                      "Sign up (email, Google or GitHub) and verify your phone number when asked: "
                      "it unlocks the free credits. Then tap your picture → Global Settings → "
                      "Keys and copy the API key."},
            .lanes = {{Lane::quick,
                       {{"google/gemini-2.5-flash-lite*", "lightning-ai/glm-*-flash",
                         "lightning-ai/gemma-4*"},
                        "lightning-ai/glm-5.3-flash"}},
                      {Lane::vision,
                       {{"google/gemini-2.5-flash", "lightning-ai/glm-*-flash",
                         "google/gemini-2.5-flash-lite*"},
                        "google/gemini-2.5-flash"}},
                      {Lane::think,
                       {{"lightning-ai/deepseek-v*-flash", "google/gemini-2.5-flash",
                         "lightning-ai/glm-*-flash"},
                        "lightning-ai/deepseek-v4.1-flash"}},
                      {Lane::longText,
                       {{"google/gemini-2.5-flash-lite*", "lightning-ai/deepseek-v*-flash",
                         "google/gemini-2.5-flash"},
                        "lightning-ai/deepseek-v4.1-flash"}}},
            .limits = {"15 $ di crediti gratuiti ogni mese, senza carta",
                       "15 $ of free credits every month, no card"},
            .notice = {"Lightning AI passa le richieste ai fornitori dei modelli (Google, "
                       "DeepSeek, Z.ai), che possono registrarle: Vebo non gli manda lo schermo, "
                       "il testo selezionato né i documenti. Spende al massimo un milione di "
                       "token al giorno, così i crediti durano tutto il mese.",
                       "Lightning AI passes requests on to the models' providers (Google, "
                       "DeepSeek, Z.ai), who may log them: Vebo never sends it your screen, "
                       "selected text or documents. It spends at most a million tokens a day, so "
                       "the credits last the month."},
            .order = 11,
            .setup = SetupEase::phone,
            .keyPattern = R"([0-9A-Za-z_\-]{30,})",
            .dailyTokens = 1'000'000,
            .quota = {.tokensPerDay = 1'000'000},
            .keyCheck = {KeyCheck::Kind::chat},
            .keyHint = "abc…xyz",
        },
        {
            .id = "unorouter",
            .name = "UnoRouter",
            .baseURL = "https://api.unorouter.com/v1",
            .signupURL = "https://unorouter.com",
            .steps = {"Accedi con Google, GitHub o Discord, apri «Tokens» e crea una chiave (si "
                      "vede una volta sola: copiala subito).",
                      "Sign in with Google, GitHub or Discord, open “Tokens” and create a key "
                      "(shown once: copy it right away)."},
            .lanes = {{Lane::quick,
                       {{"*gemini-*-flash-lite:free", "*glm-*-flash:free",
                         "*deepseek-v*-flash:free"},
                        "glm-5.3-flash:free"}},
                      {Lane::think,
                       {{"*deepseek-v*-pro:free", "*kimi-k*:free", "*qwen*-max:free"},
                        "deepseek-v4-pro:free"}}},
            .limits = {"Modelli «:free»: una richiesta al minuto per modello",
                       "“:free” models: one request a minute per model"},
            .notice = {"Rivenditore che rigira modelli di altri fornitori, conservazione dei dati "
                       "non dichiarata: Vebo non gli manda lo schermo, il testo selezionato né i "
                       "documenti.",
                       "A reseller of other providers' models that doesn't state data retention: "
                       "Vebo never sends it your screen, selected text or documents."},
            .order = 13,
            .keyPattern = "sk-[0-9A-Za-z]{32,}",
            .dailyTokens = 500'000,
            .keyHint = "sk-…",
        },
    };
}

// The single source of entries for the catalogue: setupOrder() copies it, and entry() returns
// pointers into it. Those pointers stay good because the list is constant and lives until the
// program ends. An identifier must occur only once, since entry() stops at the first match and a
// second entry with the same name would never be found. Calling this often costs little, as the
// table is built only the first time.
const QList<ProviderEntry> &all() {
    // A static variable inside the function is made on the first call, and C++ lets other threads
    // wait until it is finished, so no lock is needed. It also means that the table isn't built
    // before somebody asks for it, whatever the order in which other global objects are made. The
    // region is settled at the same moment: a user who changes the time zone or the system's
    // language while the program runs keeps the earlier value of Gemini's mayLogRequests until the
    // next start.
    static const QList<ProviderEntry> entries = table();
    // Handed out by reference, without a copy. Whoever needs another order or changed entries has
    // to copy the list first, as setupOrder() does before it sorts; sorting this one in place
    // would move entries under the pointers that entry() has given out.
    return entries;
}

} // namespace vebo::ProviderCatalog
