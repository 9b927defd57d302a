#include "developer/pages/page_states.h"

#include "model/settings.h"

namespace vebo {

std::vector<NamedState> pageStates() {
    return {
        {"page-reply-asked",
         [](AppModel &model) {
             model.setReplyPrompt(localized("Per quando metto il promemoria?",
                                            "What time shall I set the reminder for?"));
             model.open(NotchPage::reply);
         }},
        {"page-reply-long",
         [](AppModel &model) {
             model.setReplyPrompt(
                 localized("Ho trovato più di un documento con questo nome: uno nella cartella "
                           "della scuola, uno tra gli scaricati, uno sulla scrivania e uno in un "
                           "archivio dell'anno scorso. ",
                           "I found more than one document of that name: one in the folder of the "
                           "school, one among the downloads, one on the desktop and one in an "
                           "archive of last year. ")
                     .repeated(2));
             model.open(NotchPage::reply);
         }},
    };
}

} // namespace vebo
